/*
 * Finds the columns that the fields of a record read, fetches and splits the text of their cells,
 * and reports what is wrong with it. Columns are looked up once per reader, in the order of the
 * fields, and reading a row walks through the results in that same order, so a record must
 * initialise the same fields each time. The checks of signs, counting and references run only for
 * a thorough report, and they add problems without changing the values.
 */
#include "data/tables/Column.h"
#include "foundations/Numbers.h"

namespace Orvanta {

void SheetReport::AddReference(
    size_t row, std::string location, std::string_view table, std::string_view key) {
    // Trimmed because CheckTables compares keys as exact text: " 7" would not match the row "7".
    std::string trimmed = Trim(key);
    if (trimmed.empty() || trimmed == "0" || trimmed == "-1") return;
    References.push_back({row, std::move(location), table, std::move(trimmed)});
}

// Finds the column of a field. For a field that is declared with Columns(), finds all columns whose names
// contain the given part: Columns("item_id") reads item_id_1, item_id_2 ...
void RecordReader::FindColumns(const Column& column) {
    const auto matches = [&](std::string_view name) {
        return column._readsSeveralColumns ? name.find(column._name) != name.npos : name == column._name;
    };
    ColumnIndices found;
    for (size_t i = 0; i < _sheet.Columns(); ++i) {
        if (!matches(_sheet.Name(i))) continue;
        found.push_back(i);
        // A second column of the same name stays unread, so CheckTables reports it.
        if (!column._readsSeveralColumns) break;
    }
    if (found.empty()) _report.Problems.push_back(_sheet.MissingColumnMessage(column._name));
    if (column._readsSeveralColumns) CheckColumnsAreNumbered(found);
    // Stored even if empty, because Fill() finds a field's columns by position; leaving one out
    // would shift the fields after it.
    _columnsOfFields.push_back(std::move(found));
}

// Reports columns of a list that aren't numbered like item_id_1, item_id_2 ...
void RecordReader::CheckColumnsAreNumbered(const ColumnIndices& columns) {
    for (size_t i = 0; i < columns.size(); ++i) {
        const std::string_view name = _sheet.Name(columns[i]);
        // Without an underscore, npos + 1 wraps to 0 and the whole name is parsed. An empty result
        // differs from the expected number too, so it is reported. For item_id_1, item_id_3, the
        // second column is reported with 2 expected.
        const std::optional<int32_t> number = ParseNumber<int32_t>(name.substr(name.rfind('_') + 1));
        const int expected = int(i) + 1;
        if (number != expected)
            _report.Problems.push_back(Format(
                "{0}: expected the number {1}", _sheet.Location(Sheet::HeaderRow, columns[i]), expected));
    }
}

void RecordReader::ReportColumns() {
    std::vector<bool> isRead(_sheet.Columns());
    for (const ColumnIndices& columns : _columnsOfFields)
        for (const size_t column : columns) isRead[column] = true;
    for (size_t i = 0; i < isRead.size(); ++i)
        _report.Columns.push_back({_sheet.Location(Sheet::HeaderRow, i), isRead[i]});
}

std::optional<std::string_view> RecordReader::ReadText(const Column& column, const ColumnIndices& columns) {
    if (columns.empty()) return {};
    const std::string_view text = _sheet.Cell(_row, columns[0]);
    // Comes before the return below, so that an empty cell in a Filled() column is reported even
    // if the column has a default.
    if (_report.IsThorough) CheckText(column, columns[0], text);
    if (text.empty() && column._hasDefault) return {};
    return text;
}

std::vector<RecordReader::ListItem> RecordReader::ReadList(
    const Column& column, const ColumnIndices& columns) {
    std::vector<ListItem> items;
    for (const size_t index : columns) {
        const std::string_view cell = _sheet.Cell(_row, index);
        if (column._readsSeveralColumns) {
            // Empty cells stay in the list, so each value keeps the position of its column.
            items.push_back({index, std::string(cell)});
            continue;
        }
        if (cell.empty()) continue;
        for (const std::string& piece : Split(cell, {&column._separator, 1}))
            items.push_back({index, Trim(piece)});
    }
    if (!_report.IsThorough) return items;
    for (const ListItem& item : items) CheckText(column, item.ColumnIndex, item.Text);
    // Values(3) accepts an empty list but reports "1, 2", which has only two.
    if (column._listSize && !items.empty() && items.size() != column._listSize)
        ReportInvalidCell(columns[0], _sheet.Cell(_row, columns[0]), Format("{0} values", column._listSize));
    return items;
}

void RecordReader::CheckText(const Column& column, size_t columnIndex, std::string_view text) {
    if (column._isFilled && text.empty())
        _report.Problems.push_back(Format("{0}: is empty", _sheet.Location(_row, columnIndex)));
    if (!column._table.empty())
        _report.AddReference(_row, _sheet.Location(_row, columnIndex), column._table, text);
}

void RecordReader::CheckNumber(
    const Column& column, size_t columnIndex, std::string_view text, double number) {
    const bool mayBeNegative = column._isSigned || column._default < 0 || !column._table.empty();
    if (number < 0 && !mayBeNegative) ReportInvalidCell(columnIndex, text, "no sign");
    if (column._isCounted) CheckCountedNumber(column, columnIndex, text, number);
}

void RecordReader::CheckCountedNumber(
    const Column& column, size_t columnIndex, std::string_view text, double number) {
    // With a first number of 1, the numbers 1, 2, 3, 1, 2 pass. In 1, 2, 4, 5 only the 4 is
    // reported, with 3 expected, because the 5 is compared with the 4 before it.
    const double nextNumber = _row == 0 ? column._firstNumber : _previousNumber + 1;
    const bool beginsNewSeries = number == column._firstNumber;
    if (!beginsNewSeries && number != nextNumber)
        ReportInvalidCell(columnIndex, text, Format("{0}", nextNumber));
    _previousNumber = number;
}

bool RecordReader::MustBeReadable(const Column& column) const {
    // While the game loads, an unreadable cell in a column with a fallback adds no problem, so
    // Table::Read keeps the row.
    return _report.IsThorough || !column._hasFallback;
}

void RecordReader::ReportInvalidCell(size_t columnIndex, std::string_view text, std::string_view expected) {
    const std::string found = text.empty() ? "is empty" : Format("'{0}' is wrong", text);
    _report.Problems.push_back(
        Format("{0}: {1}; expected {2}", _sheet.Location(_row, columnIndex), found, expected));
}

std::string RecordReader::ListNames(const std::vector<std::string_view>& names) {
    std::string list;
    for (const std::string_view name : names)
        if (!name.empty()) list.append(list.empty() ? "" : ", ").append(name);
    return list;
}

}  // namespace Orvanta
