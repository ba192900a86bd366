#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "assets/AssetKind.h"

namespace Orvanta {

// A table whose cells are texts, as read from a file or from a sheet of a workbook.
class Sheet {
public:
    // Reads and writes the format of the files in content/tables, which docs/tables.md describes.
    static constexpr AssetSource Source{.Extension = ".tsv"};
    static Sheet FromFile(const AssetFile& file) { return FromText(file.Content, file.Path); }
    static Sheet FromText(std::string_view text, std::string fileName);
    std::string ToText() const;

    // To build a sheet, add the cells of a row, then end the row. The first row contains the names of the
    // columns. Rows whose cells are all empty are skipped.
    explicit Sheet(std::string fileName) : _fileName(std::move(fileName)) {}
    void AddCell(std::string_view text);
    void EndRow(int lineNumber);

    size_t Columns() const { return _columnCount; }
    size_t Rows() const { return _rowLineNumbers.empty() ? 0 : _rowLineNumbers.size() - 1; }
    std::string_view Name(size_t column) const { return Text(column); }
    std::string_view Cell(size_t row, size_t column) const { return Text((row + 1) * _columnCount + column); }

    // Returns the place of a row for messages: "content/tables/Heroes.tsv:4".
    std::string Location(size_t row) const;
    // Returns the place of a cell for messages: "content/tables/Heroes.tsv:4: skill_id".
    std::string Location(size_t row, size_t column) const;
    static constexpr size_t HeaderRow = -1;  // for Location: the row with the names of the columns
    std::string MissingColumnMessage(std::string_view column) const;
    const std::string& FileName() const { return _fileName; }

    // Converts a sheet with the columns "key" and "value" to a sheet with one row and a column for each key.
    // Throws std::runtime_error if the sheet has other columns.
    Sheet KeysAsColumns() const;

private:
    struct Span {
        uint32_t Start, Length;
    };
    std::string_view Text(size_t cell) const {
        return std::string_view(_text).substr(_cells[cell].Start, _cells[cell].Length);
    }

    std::string _fileName;
    std::string _text;
    std::vector<Span> _cells;
    size_t _columnCount = 0;
    std::vector<int> _rowLineNumbers;     // of each row in the file, starting with the header
    std::vector<int> _columnLineNumbers;  // of each column, if KeysAsColumns created the sheet
};

}  // namespace Orvanta
