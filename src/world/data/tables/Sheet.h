#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "assets/AssetKind.h"

namespace Orvanta {

// Named columns and rows of text: a table as it stands in its file, or in a workbook.
class Sheet {
public:
    // The text tables of the content. docs/tables.md describes how they are written.
    static constexpr AssetSource Source{.Extension = ".tsv"};
    static Sheet FromFile(const AssetFile& file) { return FromText(file.Content, file.Path); }
    static Sheet FromText(std::string_view text, std::string fileName);
    std::string ToText() const;

    // The first row names the columns; rows without any text don't count.
    explicit Sheet(std::string fileName) : _fileName(std::move(fileName)) {}
    void AddCell(std::string_view text);
    void EndRow(int line);

    size_t Columns() const { return _width; }
    size_t Rows() const { return _lines.empty() ? 0 : _lines.size() - 1; }
    std::string_view Name(size_t column) const { return Text(column); }
    std::string_view Cell(size_t row, size_t column) const { return Text((row + 1) * _width + column); }

    // For messages: "content/tables/Heroes.tsv:4" and "content/tables/Heroes.tsv:4: skill_id"
    std::string Place(size_t row) const;
    std::string Place(size_t row, size_t column) const;
    static constexpr size_t Names = -1;  // their row
    std::string Missing(std::string_view column) const;
    const std::string& FileName() const { return _fileName; }

    // Rows of "key" and "value" as one row with a column for each key.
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
    size_t _width = 0;
    std::vector<int> _lines;        // of the rows, with that of the names
    std::vector<int> _columnLines;  // of the columns, if they were keys
};

}  // namespace Orvanta
