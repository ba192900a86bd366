#include "data/tables/Sheet.h"

#include <algorithm>
#include <stdexcept>

#include "core/Text.h"

namespace Orvanta {

namespace {

// Splits the text of a table into cells.
class TextScanner {
public:
    TextScanner(std::string_view text, const std::string& fileName) : _rest(text), _fileName(fileName) {
        if (_rest.starts_with("\xEF\xBB\xBF")) _rest.remove_prefix(3);  // the byte order mark
    }

    bool AtEnd() const { return _rest.empty(); }
    int Line() const { return _line; }

    // Reads the next cell. The result is valid until the next call.
    std::string_view Cell() { return _rest.starts_with('"') ? QuotedCell() : PlainCell(); }

    // Skips the separator after a cell. Returns true if the row has another cell.
    bool Separator() {
        if (_rest.empty()) return false;
        const bool more = _rest[0] == '\t';
        _rest.remove_prefix(1);
        _line += !more;
        return more;
    }

private:
    std::string_view PlainCell() {
        size_t length = 0;
        bool escapes = false;
        for (; length < _rest.size() && _rest[length] != '\t' && _rest[length] != '\n'; ++length)
            escapes |= _rest[length] == '\\';
        std::string_view cell = _rest.substr(0, length);
        _rest.remove_prefix(length);
        if (cell.ends_with('\r') && !_rest.starts_with('\t')) cell.remove_suffix(1);
        if (!escapes) return cell;
        _cell = cell;
        return WithLineBreaks();
    }

    std::string_view QuotedCell() {
        const int start = _line;
        _cell.clear();
        do {
            const size_t quote = _rest.find('"', 1);
            if (quote == _rest.npos) Fail(start, "a quote at the start of a cell is never closed");
            _cell += _rest.substr(1, quote - 1);
            _rest.remove_prefix(quote + 1);
            if (_rest.starts_with('"')) _cell += '"';
        } while (_rest.starts_with('"'));
        _line += int(std::count(_cell.begin(), _cell.end(), '\n'));
        std::erase(_cell, '\r');
        if (_rest.starts_with('\r')) _rest.remove_prefix(1);
        if (!_rest.empty() && _rest[0] != '\t' && _rest[0] != '\n')
            Fail(_line, "a cell that starts with a quote goes on after the closing one; write \"\" inside");
        return WithLineBreaks();
    }

    std::string_view WithLineBreaks() {
        for (size_t at = 0; (at = _cell.find("\\n", at)) != _cell.npos;) _cell.replace(at, 2, "\n");
        return _cell;
    }

    [[noreturn]] void Fail(int line, std::string_view problem) const {
        throw std::runtime_error(Format("{0}:{1}: {2}", _fileName, line, problem));
    }

    std::string_view _rest;
    const std::string& _fileName;
    int _line = 1;
    std::string _cell;
};

// Writes a cell as spreadsheets do, so that opening and saving a table in a spreadsheet changes nothing.
void AppendCell(std::string& text, std::string_view cell) {
    const bool isQuoted = cell.find_first_of("\"\t") != cell.npos;
    // Spreadsheets would read 101,102 as one number, so a blank is written after the comma.
    const bool isList = cell.find_first_not_of("0123456789,") == cell.npos;
    if (isQuoted) text += '"';
    for (const char letter : cell) {
        if (letter == '\r') continue;
        if (letter == '\n')
            text += "\\n";
        else
            text.append(letter == '"' ? 2 : 1, letter).append(letter == ',' && isList ? 1 : 0, ' ');
    }
    if (isQuoted) text += '"';
}

}  // namespace

Sheet Sheet::FromText(std::string_view text, std::string fileName) {
    if (!IsUtf8(text)) throw std::runtime_error(fileName + " isn't in UTF-8; save it as Unicode (UTF-8)");
    std::string withLines;
    if (text.find('\n') == text.npos && text.find('\r') != text.npos) {  // as some Mac spreadsheets write it
        withLines = text;
        std::ranges::replace(withLines, '\r', '\n');
        text = withLines;
    }
    Sheet sheet(std::move(fileName));
    sheet._text.reserve(text.size());
    TextScanner scanner(text, sheet._fileName);
    while (!scanner.AtEnd()) {
        const int line = scanner.Line();
        do sheet.AddCell(scanner.Cell());
        while (scanner.Separator());
        sheet.EndRow(line);
    }
    return sheet;
}

std::string Sheet::ToText() const {
    std::string text;
    for (size_t cell = 0; cell < _cells.size(); ++cell) {
        AppendCell(text, Text(cell));
        text += (cell + 1) % _width == 0 ? '\n' : '\t';
    }
    return text;
}

void Sheet::AddCell(std::string_view text) {
    _cells.push_back({uint32_t(_text.size()), uint32_t(text.size())});
    _text += text;
}

void Sheet::EndRow(int line) {
    const size_t start = _lines.size() * _width;
    while (_cells.size() > start && _cells.back().Length == 0) _cells.pop_back();
    const size_t count = _cells.size() - start;
    if (count == 0) return;
    if (_lines.empty()) _width = count;
    if (_lines.empty() && Name(0).find_first_of(",;") != Name(0).npos)
        throw std::runtime_error(
            Format("{0}:{1}: there are no tabs between the columns; save it as tab-separated text", _fileName,
                line));
    if (count > _width)
        throw std::runtime_error(Format(
            "{0}:{1}: '{2}' stands in a column without a name", _fileName, line, Text(_cells.size() - 1)));
    _cells.resize(start + _width);
    _lines.push_back(line);
}

std::string Sheet::Place(size_t row) const {
    return Format("{0}:{1}", _fileName, _lines[row + 1]);
}

std::string Sheet::Place(size_t row, size_t column) const {
    if (_columnLines.empty()) return Format("{0}: {1}", Place(row), Name(column));
    return Format("{0}:{1}: {2}", _fileName, _columnLines[column], Name(column));
}

std::string Sheet::Missing(std::string_view column) const {
    if (_width == 0) return Format("{0} is empty; its first row names the columns", _fileName);
    if (_columnLines.empty()) return Format("{0}:1: the column {1} is missing", _fileName, column);
    return Format("{0}: the row {1} is missing", _fileName, column);
}

Sheet Sheet::KeysAsColumns() const {
    if (_width != 2 || Name(0) != "key" || Name(1) != "value")
        throw std::runtime_error(Format("{0}:1: expected the columns key and value", _fileName));
    Sheet turned(_fileName);
    for (const size_t column : {0, 1})
        for (size_t row = 0; row < Rows(); ++row) turned.AddCell(Cell(row, column));
    turned._width = Rows();
    turned._lines = {1, 1};
    turned._columnLines.assign(_lines.begin() + 1, _lines.end());
    return turned;
}

}  // namespace Orvanta
