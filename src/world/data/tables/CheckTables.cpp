#include "data/tables/CheckTables.h"

#include <map>
#include <set>

#include "assets/Assets.h"
#include "core/Color.h"
#include "data/tables/Table.h"
#include "foundations/Lists.h"

namespace Orvanta {

namespace {

using Problems = std::vector<std::string>;
using Reference = SheetReport::Reference;

struct CheckedTable {
    const AnyTable* Table;
    SheetReport Report;
    std::vector<std::string> Keys;
};

CheckedTable Read(const AnyTable& table, Problems& problems) {
    CheckedTable checked{&table};
    checked.Report.IsThorough = true;
    try {
        const Asset<Sheet> sheet = Assets().Load<Sheet>(Format("tables/{0}", table.File));
        checked.Keys = table.Keys(table.Read(*sheet, checked.Report));
    } catch (const std::exception& error) {
        problems.push_back(error.what());
    }
    for (Reference& reference : checked.Report.References)
        if (reference.Table == Itself) reference.Table = table.Name;
    problems.insert(problems.end(), checked.Report.Problems.begin(), checked.Report.Problems.end());
    return checked;
}

// Only for tables without keys. In other tables, a duplicate key is already reported when they are read.
void FindDoubledRows(const std::vector<CheckedTable>& tables, Problems& problems) {
    for (const CheckedTable& table : tables) {
        if (!table.Keys.empty()) continue;
        const Asset<Sheet> sheet = Assets().Load<Sheet>(Format("tables/{0}", table.Table->File));
        std::set<std::string> known;
        for (size_t row = 0; row < sheet->Rows(); ++row) {
            std::string text;
            for (size_t i = 0; i < sheet->Columns(); ++i) text.append(sheet->Cell(row, i)).append("\t");
            if (!known.insert(text).second) problems.push_back(sheet->Place(row) + ": is there twice");
        }
    }
}

// Several tables can share a file, so a column is unknown only if none of them reads it.
void FindUnknownColumns(const std::vector<CheckedTable>& tables, Problems& problems) {
    std::map<std::string, bool> known;
    for (const CheckedTable& table : tables)
        for (const auto& [place, isRead] : table.Report.Columns) known[place] |= isRead;
    for (const auto& [place, isRead] : known)
        if (!isRead) problems.push_back(place + ": nothing reads it, or it is there twice");
}

// Returns the placeholders of a text, such as {0}, and its markup, such as <b>.
std::set<std::string_view> PlacesAndMarks(std::string_view text) {
    std::set<std::string_view> found;
    for (size_t start = 0; (start = text.find_first_of("{<", start)) != text.npos; ++start) {
        const size_t end = text.find(text[start] == '{' ? '}' : '>', start);
        found.insert(text.substr(start, end == text.npos ? end : end + 1 - start));
    }
    return found;
}

void FindOddTranslations(Problems& problems) {
    const Asset<Sheet> texts = Assets().Load<Sheet>(Format("tables/{0}", Texts));
    for (size_t row = 0; row < texts->Rows(); ++row)
        for (size_t language = 2; language < texts->Columns(); ++language)
            if (PlacesAndMarks(texts->Cell(row, language)) != PlacesAndMarks(texts->Cell(row, 1)))
                problems.push_back(Format("{0}: its places for values and its marks aren't those of {1}",
                    texts->Place(row, language), texts->Name(1)));
}

// The colour is the last part of each cell: "#ff8800", "hit_action_mona|#ff8800".
void FindWrongColors(Problems& problems) {
    static constexpr std::pair<std::string_view, std::string_view> columns[] = {
        {"ItemRarityData", "hex_code"}, {"Heroes", "hit_action_text"}};
    for (const auto& [table, name] : columns) {
        const Asset<Sheet> sheet = Assets().Load<Sheet>(Format("tables/{0}", table));
        for (size_t column = 0; column < sheet->Columns(); ++column)
            for (size_t row = 0; sheet->Name(column) == name && row < sheet->Rows(); ++row) {
                const std::string_view cell = sheet->Cell(row, column);
                if (!ColorFromText(cell.substr(cell.rfind('|') + 1)))
                    problems.push_back(
                        Format("{0}: '{1}' has no colour like #ff8800", sheet->Place(row, column), cell));
            }
    }
}

void FindUnknownFiles(const std::vector<CheckedTable>& tables, Problems& problems) {
    for (const std::string& key : Assets().Keys<Sheet>("tables")) {
        const auto reads = [&key](const CheckedTable& table) {
            return key == Format("tables/{0}", table.Table->File);
        };
        if (std::none_of(tables.begin(), tables.end(), reads)) try {
                const Asset<Sheet> sheet = Assets().Load<Sheet>(key);
                problems.push_back(Format("{0}: no table reads it", sheet->FileName()));
            } catch (const std::exception& error) {
                problems.push_back(error.what());
            }
    }
}

void FindDeadEnds(const std::vector<CheckedTable>& tables, Problems& problems) {
    std::map<std::string_view, std::set<std::string_view>> keys;
    for (const CheckedTable& table : tables)
        keys[table.Table->Name].insert(table.Keys.begin(), table.Keys.end());
    std::set<std::string_view> empty;  // tables without rows; each is reported only once
    for (const CheckedTable& table : tables)
        for (const Reference& reference : table.Report.References) {
            const std::set<std::string_view>& known = keys[reference.Table];
            if (known.contains(reference.Key)) continue;
            if (!known.empty())
                problems.push_back(
                    Format("{0}: {1} has no row '{2}'", reference.Place, reference.Table, reference.Key));
            else if (empty.insert(reference.Table).second)
                problems.push_back(
                    Format("{0} has no rows, and {1} needs one", reference.Table, reference.Place));
        }
}

// Reports rows that refer back to themselves, also through other rows of their table.
class LoopFinder {
public:
    LoopFinder(const CheckedTable& table, Problems& problems) : _problems(problems) {
        for (const Reference& reference : table.Report.References)
            if (reference.Table == table.Table->Name && reference.Row < table.Keys.size())
                _next[table.Keys[reference.Row]].push_back(&reference);
        for (const auto& [key, references] : _next) Follow(key);
    }

private:
    void Follow(std::string_view key) {
        if (!_done.insert(key).second) return;
        _path.push_back(key);
        for (const Reference* reference : _next[key]) {
            const auto start = std::find(_path.begin(), _path.end(), reference->Key);
            if (start != _path.end())
                _problems.push_back(Format("{0}: leads round in a circle: {1} > {2}", reference->Place,
                    Join(std::vector(start, _path.end()), " > "), reference->Key));
            else if (_path.size() == LongestPath)
                _problems.push_back(Format(
                    "{0}: more than {1} rows follow one another up to here", reference->Place, LongestPath));
            else
                Follow(reference->Key);
        }
        _path.pop_back();
    }

    static constexpr size_t LongestPath = 100;

    std::map<std::string_view, std::vector<const Reference*>> _next;
    std::set<std::string_view> _done;
    std::vector<std::string_view> _path;
    Problems& _problems;
};

}  // namespace

std::vector<std::string> CheckTables() {
    Problems problems;
    std::vector<CheckedTable> tables;
    for (const AnyTable* table : AnyTable::All()) tables.push_back(Read(*table, problems));
    FindUnknownColumns(tables, problems);
    FindUnknownFiles(tables, problems);
    // Tables that share a file report the same cells, so duplicates are removed. The checks below would
    // mostly report consequences of these problems.
    if (!problems.empty()) return Distinct(problems);
    FindDeadEnds(tables, problems);
    FindDoubledRows(tables, problems);
    FindOddTranslations(problems);
    FindWrongColors(problems);
    for (const CheckedTable& table : tables) LoopFinder(table, problems);
    return problems;
}

}  // namespace Orvanta
