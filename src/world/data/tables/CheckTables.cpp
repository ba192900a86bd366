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

Asset<Sheet> LoadSheet(std::string_view file) {
    return Assets().Load<Sheet>(Format("tables/{0}", file));
}

CheckedTable CheckCells(const AnyTable& table, Problems& problems) {
    CheckedTable checked{&table};
    checked.Report.IsThorough = true;
    try {
        const Asset<Sheet> sheet = LoadSheet(table.File);
        checked.Keys = table.Keys(table.Read(*sheet, checked.Report));
    } catch (const std::exception& error) {
        problems.push_back(error.what());
    }
    for (Reference& reference : checked.Report.References)
        if (reference.Table == Itself) reference.Table = table.Name;
    problems.insert(problems.end(), checked.Report.Problems.begin(), checked.Report.Problems.end());
    return checked;
}

// Checks only the tables without keys. In the others, a duplicate key is already reported when the table is
// read.
void FindDuplicateRows(const std::vector<CheckedTable>& tables, Problems& problems) {
    for (const CheckedTable& table : tables) {
        if (!table.Keys.empty()) continue;
        const Asset<Sheet> sheet = LoadSheet(table.Table->File);
        std::set<std::string> previousRows;
        for (size_t row = 0; row < sheet->Rows(); ++row) {
            std::string text;
            for (size_t column = 0; column < sheet->Columns(); ++column)
                text.append(sheet->Cell(row, column)).append("\t");
            const bool isNew = previousRows.insert(text).second;
            if (!isNew) problems.push_back(sheet->Location(row) + ": is there twice");
        }
    }
}

// Several tables can share a file, so a column is unknown only if none of them reads it.
void FindUnknownColumns(const std::vector<CheckedTable>& tables, Problems& problems) {
    std::map<std::string, bool> isReadByAny;
    for (const CheckedTable& table : tables)
        for (const auto& [location, isRead] : table.Report.Columns) isReadByAny[location] |= isRead;
    for (const auto& [location, isRead] : isReadByAny)
        if (!isRead) problems.push_back(location + ": nothing reads it, or it is there twice");
}

// Returns the placeholders of a text, such as {0}, and its markup, such as <b>.
std::set<std::string_view> PlaceholdersAndMarkup(std::string_view text) {
    std::set<std::string_view> found;
    for (size_t start = 0; (start = text.find_first_of("{<", start)) != text.npos; ++start) {
        const char closing = text[start] == '{' ? '}' : '>';
        const size_t end = text.find(closing, start);
        found.insert(end == text.npos ? text.substr(start) : text.substr(start, end + 1 - start));
    }
    return found;
}

void FindDifferentPlaceholders(Problems& problems) {
    constexpr size_t firstLanguage = 1;  // the column after the key
    const Asset<Sheet> texts = LoadSheet(Texts);
    for (size_t row = 0; row < texts->Rows(); ++row) {
        const auto expected = PlaceholdersAndMarkup(texts->Cell(row, firstLanguage));
        for (size_t language = firstLanguage + 1; language < texts->Columns(); ++language)
            if (PlaceholdersAndMarkup(texts->Cell(row, language)) != expected)
                problems.push_back(Format("{0}: its placeholders or its markup differ from those of {1}",
                    texts->Location(row, language), texts->Name(firstLanguage)));
    }
}

// The colour is the last part of each cell: "#ff8800", "hit_action_mona|#ff8800".
void FindInvalidColors(Problems& problems) {
    static constexpr std::pair<std::string_view, std::string_view> columnsWithColors[] = {
        {"ItemRarityData", "hex_code"}, {"Heroes", "hit_action_text"}};
    for (const auto& [table, name] : columnsWithColors) {
        const Asset<Sheet> sheet = LoadSheet(table);
        for (size_t column = 0; column < sheet->Columns(); ++column) {
            if (sheet->Name(column) != name) continue;
            for (size_t row = 0; row < sheet->Rows(); ++row) {
                const std::string_view cell = sheet->Cell(row, column);
                const std::string_view color = cell.substr(cell.rfind('|') + 1);
                if (!ColorFromText(color))
                    problems.push_back(
                        Format("{0}: '{1}' has no colour like #ff8800", sheet->Location(row, column), cell));
            }
        }
    }
}

void FindUnknownFiles(const std::vector<CheckedTable>& tables, Problems& problems) {
    for (const std::string& key : Assets().Keys<Sheet>("tables")) {
        const auto readsFile = [&key](const CheckedTable& table) {
            return key == Format("tables/{0}", table.Table->File);
        };
        if (std::any_of(tables.begin(), tables.end(), readsFile)) continue;
        try {
            const Asset<Sheet> sheet = Assets().Load<Sheet>(key);
            problems.push_back(Format("{0}: no table reads it", sheet->FileName()));
        } catch (const std::exception& error) {
            problems.push_back(error.what());
        }
    }
}

void FindMissingRows(const std::vector<CheckedTable>& tables, Problems& problems) {
    std::map<std::string_view, std::set<std::string_view>> keysOfTables;
    for (const CheckedTable& table : tables)
        keysOfTables[table.Table->Name].insert(table.Keys.begin(), table.Keys.end());
    std::set<std::string_view> reportedAsEmpty;
    for (const CheckedTable& table : tables)
        for (const Reference& reference : table.Report.References) {
            const std::set<std::string_view>& keys = keysOfTables[reference.Table];
            if (keys.contains(reference.Key)) continue;
            if (!keys.empty())
                problems.push_back(
                    Format("{0}: {1} has no row '{2}'", reference.Location, reference.Table, reference.Key));
            else if (reportedAsEmpty.insert(reference.Table).second)
                problems.push_back(
                    Format("{0} has no rows, and {1} needs one", reference.Table, reference.Location));
        }
}

// Reports rows that refer back to themselves, also through other rows of their table.
class CycleFinder {
public:
    CycleFinder(const CheckedTable& table, Problems& problems) : _problems(problems) {
        for (const Reference& reference : table.Report.References)
            if (reference.Table == table.Table->Name && reference.Row < table.Keys.size())
                _referencesOfRows[table.Keys[reference.Row]].push_back(&reference);
        for (const auto& [key, references] : _referencesOfRows) Follow(key);
    }

private:
    void Follow(std::string_view key) {
        const bool isNew = _visited.insert(key).second;
        if (!isNew) return;
        _path.push_back(key);
        for (const Reference* reference : _referencesOfRows[key]) {
            const auto start = std::find(_path.begin(), _path.end(), reference->Key);
            if (start != _path.end())
                _problems.push_back(Format("{0}: leads round in a circle: {1} > {2}", reference->Location,
                    Join(std::vector(start, _path.end()), " > "), reference->Key));
            else if (_path.size() == MaxPathLength)
                _problems.push_back(Format("{0}: more than {1} rows follow one another up to here",
                    reference->Location, MaxPathLength));
            else
                Follow(reference->Key);
        }
        _path.pop_back();
    }

    static constexpr size_t MaxPathLength = 100;

    std::map<std::string_view, std::vector<const Reference*>> _referencesOfRows;  // by the key of the row
    std::set<std::string_view> _visited;
    std::vector<std::string_view> _path;
    Problems& _problems;
};

}  // namespace

std::vector<std::string> CheckTables() {
    Problems problems;
    std::vector<CheckedTable> tables;
    for (const AnyTable* table : AnyTable::All()) tables.push_back(CheckCells(*table, problems));
    FindUnknownColumns(tables, problems);
    FindUnknownFiles(tables, problems);
    // Tables that share a file report the same cells, so duplicates are removed. The checks below would
    // mostly report consequences of these problems.
    if (!problems.empty()) return Distinct(problems);
    FindMissingRows(tables, problems);
    FindDuplicateRows(tables, problems);
    FindDifferentPlaceholders(problems);
    FindInvalidColors(problems);
    for (const CheckedTable& table : tables) CycleFinder(table, problems);
    return problems;
}

}  // namespace Orvanta
