#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "core/Text.h"
#include "data/tables/Cell.h"
#include "data/tables/Sheet.h"

namespace Orvanta {

class Column;

// What RecordReader reports about a sheet.
struct SheetReport {
    std::vector<std::string> Problems;  // "content/tables/Heroes.tsv:4: skill_id: is empty; expected ..."

    // The members below are for CheckTables. It sets IsThorough to get the lists Columns and References.
    struct Column {
        std::string Location;
        bool IsRead;
    };
    // A cell that contains the key of a row, in its own table or another one.
    struct Reference {
        size_t Row;
        std::string Location;
        std::string_view TableName;
        std::string Key;
    };
    bool IsThorough = false;
    std::vector<Column> Columns;
    std::vector<Reference> References;
    // Records that a cell contains the key of a row in `table`, so that CheckTables can look for that row.
    // Ignores the keys 0, -1 and "", which mean that there is no row.
    void AddReference(size_t row, std::string location, std::string_view table, std::string_view key);
};

// Creates records from the rows of a sheet. While a record is constructed, each of its fields is initialised
// by a Column, which calls Fill() to get the value.
class RecordReader {
public:
    // Returns a reader for this type of record. It has already found the columns that the fields read.
    template <class Record>
    static RecordReader For(const Sheet& sheet, SheetReport& report) {
        RecordReader reader(sheet, report);
        reader.Construct<Record>();  // calls FindColumns for each field
        if (report.IsThorough) reader.ReportColumns();
        return reader;
    }

    template <class Record>
    Record Read(size_t row) {
        _row = row;
        _nextField = 0;
        return Construct<Record>();
    }

    // Returns the reader that is constructing a record at the moment. Null if there is none, because the
    // record isn't read from a table.
    static RecordReader* Current() { return _current; }

    // Called for each field of a record, in their order, while the record is constructed. Reads the field
    // from the current row. But when For() constructs a record, there is no row yet, and this function only
    // finds the columns of the field.
    template <class T>
    void Fill(const Column& column, T& value) {
        if (_row == NoRow) return FindColumns(column);
        const ColumnIndices& columns = _columnsOfFields[_nextField++];
        const std::optional<std::string_view> text = ReadText(column, columns);
        if (text) ReadValue(column, columns[0], *text, value);
    }

    template <class T>
    void Fill(const Column& column, std::vector<T>& values) {
        if (_row == NoRow) return FindColumns(column);
        const ColumnIndices& columns = _columnsOfFields[_nextField++];
        for (const auto& [columnIndex, text] : ReadList(column, columns))
            ReadValue(column, columnIndex, text, values.emplace_back());
    }

private:
    static constexpr size_t NoRow = -1;  // the value of _row while For() finds the columns of the fields

    using ColumnIndices = std::vector<size_t>;  // indices of the columns that a field reads
    struct ListItem {
        size_t ColumnIndex;
        std::string Text;
    };

    RecordReader(const Sheet& sheet, SheetReport& report) : _sheet(sheet), _report(report) {}

    template <class Record>
    Record Construct() {
        const struct Scope {
            explicit Scope(RecordReader* reader) { _current = reader; }
            ~Scope() { _current = nullptr; }
        } scope(this);
        return Record();
    }

    // Finds the columns for one field. Called once for each field of the record, in their order.
    void FindColumns(const Column& column);
    void CheckColumnsAreNumbered(const ColumnIndices& columns);
    void ReportColumns();
    // Returns the text of the field's cell. Returns nothing if the column is missing, or if the cell is empty
    // and the column has a default. The field then keeps its default.
    std::optional<std::string_view> ReadText(const Column& column, const ColumnIndices& columns);
    std::vector<ListItem> ReadList(const Column& column, const ColumnIndices& columns);

    template <class T>
    void ReadValue(const Column& column, size_t columnIndex, std::string_view text, T& value) {
        if (!ReadCell(text, value)) {
            if (MustBeReadable(column)) ReportInvalidCell(columnIndex, text, Expected<T>());
        } else if constexpr (std::is_arithmetic_v<T> && !std::is_same_v<T, bool>) {
            if (_report.IsThorough) CheckNumber(column, columnIndex, text, double(value));
        } else if constexpr (std::is_same_v<T, std::string>) {
            if (_report.IsThorough && Trim(text) != text)
                ReportInvalidCell(columnIndex, text, "no blank at either end");
        }
    }
    bool MustBeReadable(const Column& column) const;  // whether a cell that can't be read is a problem
    void CheckText(const Column& column, size_t columnIndex, std::string_view text);
    void CheckNumber(const Column& column, size_t columnIndex, std::string_view text, double number);
    void CheckCountedNumber(const Column& column, size_t columnIndex, std::string_view text, double number);
    void ReportInvalidCell(size_t columnIndex, std::string_view text, std::string_view expected);

    template <class T>
    static std::string Expected() {
        if constexpr (std::is_same_v<T, bool>) return "TRUE or FALSE";
        if constexpr (std::is_integral_v<T>) return "a whole number";
        if constexpr (std::is_floating_point_v<T>) return "a number";
        if constexpr (std::is_enum_v<T>) return "one of " + ListNames(EnumNames<T>());
        if constexpr (std::is_same_v<T, Vector3>) return "(x, y, z)";
        return "something else";
    }
    static std::string ListNames(const std::vector<std::string_view>& names);

    static inline constinit thread_local RecordReader* _current = nullptr;

    const Sheet& _sheet;
    SheetReport& _report;
    std::vector<ColumnIndices> _columnsOfFields;  // for each field, in the order of their declaration
    double _previousNumber = 0;                   // in the counted column of the previous row
    size_t _row = NoRow;
    size_t _nextField = 0;
};

}  // namespace Orvanta
