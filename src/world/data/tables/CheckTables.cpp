#include "data/tables/CheckTables.h"

#include <algorithm>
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

// Reads the table with more checks than when the game loads it. Adds the problems of its cells to `problems`.
CheckedTable CheckCells(const AnyTable& table, Problems& problems) {
    CheckedTable checked{&table};
    checked.Report.IsThorough = true;
    try {
        const Asset<Sheet> sheet = LoadSheet(table.File);
        const AnyTable::Contents contents = table.Read(*sheet, checked.Report);
        checked.Keys = table.Keys(contents);
    } catch (const std::exception& error) {
        problems.push_back(error.what());
    }
    // In(Itself) declares that a column refers to its own table. Replace this placeholder by the table's
    // name.
    for (Reference& reference : checked.Report.References)
        if (reference.TableName == Itself) reference.TableName = table.Name;
    problems.insert(problems.end(), checked.Report.Problems.begin(), checked.Report.Problems.end());
    return checked;
}

// Reports rows that are in a table twice. Only checks tables without keys, because duplicate keys are already
// reported when a table is read.
void FindDuplicateRows(const std::vector<CheckedTable>& tables, Problems& problems) {
    for (const CheckedTable& table : tables) {
        if (!table.Keys.empty()) continue;
        const Asset<Sheet> sheet = LoadSheet(table.Table->File);
        std::set<std::string> previousRows;
        for (size_t row = 0; row < sheet->Rows(); ++row) {
            std::string rowText;
            for (size_t column = 0; column < sheet->Columns(); ++column)
                rowText.append(sheet->Cell(row, column)).append("\t");
            const bool isNew = previousRows.insert(rowText).second;
            if (!isNew) problems.push_back(sheet->Location(row) + ": is there twice");
        }
    }
}

// Reports columns that nothing reads. Several tables can share a file, so each of them may read only some of
// its columns.
void FindUnknownColumns(const std::vector<CheckedTable>& tables, Problems& problems) {
    std::map<std::string, bool> isReadByAny;
    for (const CheckedTable& table : tables)
        for (const auto& [location, isRead] : table.Report.Columns) isReadByAny[location] |= isRead;
    for (const auto& [location, isRead] : isReadByAny)
        if (!isRead) problems.push_back(location + ": nothing reads it, or it is there twice");
}

// Returns the placeholders of a text, such as {0}, and its markup, such as <b>.
std::set<std::string_view> PlaceholdersAndMarkup(std::string_view text) {
    constexpr std::string_view openingBrackets = "{<";
    std::set<std::string_view> found;
    size_t start = text.find_first_of(openingBrackets);
    while (start != text.npos) {
        const char closingBracket = text[start] == '{' ? '}' : '>';
        const size_t end = text.find(closingBracket, start);
        const bool isClosed = end != text.npos;
        // If a bracket isn't closed, add the whole rest of the text. It usually differs between the
        // translations, which FindDifferentPlaceholders then reports.
        found.insert(isClosed ? text.substr(start, end + 1 - start) : text.substr(start));
        // Continue inside of the brackets, because markup can contain placeholders.
        start = text.find_first_of(openingBrackets, start + 1);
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

// Checks the colour at the end of each cell: "#ff8800", "hit_action_mona|#ff8800".
void FindInvalidColorsIn(const Sheet& sheet, size_t column, Problems& problems) {
    for (size_t row = 0; row < sheet.Rows(); ++row) {
        const std::string_view cell = sheet.Cell(row, column);
        const std::string_view color = cell.substr(cell.rfind('|') + 1);
        if (!ColorFromText(color))
            problems.push_back(
                Format("{0}: '{1}' has no colour like #ff8800", sheet.Location(row, column), cell));
    }
}

void FindInvalidColors(Problems& problems) {
    static constexpr struct {
        std::string_view Table, Column;
    } columnsWithColors[] = {{"ItemRarityData", "hex_code"}, {"Heroes", "hit_action_text"}};
    for (const auto& [tableName, columnName] : columnsWithColors) {
        const Asset<Sheet> sheet = LoadSheet(tableName);
        for (size_t column = 0; column < sheet->Columns(); ++column)
            if (sheet->Name(column) == columnName) FindInvalidColorsIn(*sheet, column, problems);
    }
}

void FindUnknownFiles(const std::vector<CheckedTable>& tables, Problems& problems) {
    for (const std::string& key : Assets().Keys<Sheet>("tables")) {
        const auto readsFile = [&key](const CheckedTable& table) {
            return key == Format("tables/{0}", table.Table->File);
        };
        if (std::ranges::any_of(tables, readsFile)) continue;
        try {
            const Asset<Sheet> sheet = Assets().Load<Sheet>(key);  // only loaded for its file name
            problems.push_back(Format("{0}: no table reads it", sheet->FileName()));
        } catch (const std::exception& error) {
            problems.push_back(error.what());
        }
    }
}

// Reports references to rows that don't exist. If a table has no rows at all, reports only the first
// reference to it.
void FindMissingRows(const std::vector<CheckedTable>& tables, Problems& problems) {
    std::map<std::string_view, std::set<std::string_view>> keysOfTables;
    for (const CheckedTable& table : tables)
        keysOfTables[table.Table->Name].insert(table.Keys.begin(), table.Keys.end());
    std::set<std::string_view> reportedAsEmpty;
    for (const CheckedTable& table : tables) {
        for (const Reference& reference : table.Report.References) {
            const std::set<std::string_view>& existingKeys = keysOfTables[reference.TableName];
            if (existingKeys.contains(reference.Key)) continue;
            if (existingKeys.empty()) {
                const bool isFirstReference = reportedAsEmpty.insert(reference.TableName).second;
                if (isFirstReference)
                    problems.push_back(Format(
                        "{0} has no rows, and {1} needs one", reference.TableName, reference.Location));
            } else {
                problems.push_back(Format(
                    "{0}: {1} has no row '{2}'", reference.Location, reference.TableName, reference.Key));
            }
        }
    }
}

// Reports rows that refer to themselves, directly or through other rows of their table.
class ReferenceCycleFinder {
public:
    ReferenceCycleFinder(const CheckedTable& table, Problems& problems) : _problems(problems) {
        for (const Reference& reference : table.Report.References)
            if (reference.TableName == table.Table->Name && reference.Row < table.Keys.size())
                _referencesOfRows[table.Keys[reference.Row]].push_back(&reference);
    }

    void FindCycles() {
        for (const auto& [key, references] : _referencesOfRows) FollowReferencesOf(key);
    }

private:
    void FollowReferencesOf(std::string_view key) {
        const bool isNew = _visitedKeys.insert(key).second;
        if (!isNew) return;
        _path.push_back(key);
        for (const Reference* reference : _referencesOfRows[key]) {
            const auto startOfCycle = std::ranges::find(_path, reference->Key);
            if (startOfCycle != _path.end())
                _problems.push_back(Format("{0}: leads round in a circle: {1} > {2}", reference->Location,
                    Join(std::vector(startOfCycle, _path.end()), " > "), reference->Key));
            else if (_path.size() == MaxPathLength)
                _problems.push_back(Format("{0}: more than {1} rows follow one another up to here",
                    reference->Location, MaxPathLength));
            else
                FollowReferencesOf(reference->Key);
        }
        _path.pop_back();
    }

    static constexpr size_t MaxPathLength = 100;

    std::map<std::string_view, std::vector<const Reference*>> _referencesOfRows;  // by the key of the row
    std::set<std::string_view> _visitedKeys;
    std::vector<std::string_view> _path;  // the keys of the rows that led to the current one, and its own
    Problems& _problems;
};

}  // namespace

std::vector<std::string> CheckTables() {
    Problems problems;
    std::vector<CheckedTable> tables;
    for (const AnyTable* table : AnyTable::All()) tables.push_back(CheckCells(*table, problems));
    FindUnknownColumns(tables, problems);
    FindUnknownFiles(tables, problems);
    const bool areFilesValid = problems.empty();
    if (areFilesValid) {  // otherwise these checks would mostly report consequences of the problems above
        FindMissingRows(tables, problems);
        FindDuplicateRows(tables, problems);
        FindDifferentPlaceholders(problems);
        FindInvalidColors(problems);
        for (const CheckedTable& table : tables) ReferenceCycleFinder(table, problems).FindCycles();
    }
    return Distinct(problems);  // tables that share a file report the same cells
}

}  // namespace Orvanta
