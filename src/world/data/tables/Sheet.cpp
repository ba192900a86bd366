#include "data/tables/Sheet.h"

#include <algorithm>
#include <stdexcept>

#include "core/Text.h"

namespace Orvanta {

namespace {

// How the game writes a line break in a cell, so that each row is a single line of the file.
constexpr std::string_view escapedLineBreak = "\\n";

// Splits the text of a table into cells.
class TextScanner {
public:
    TextScanner(std::string_view text, const std::string& fileName) : _rest(text), _fileName(fileName) {
        if (_rest.starts_with("\xEF\xBB\xBF")) _rest.remove_prefix(3);  // the byte order mark
    }

    bool AtEnd() const { return _rest.empty(); }
    int Line() const { return _line; }

    // Reads the next cell. The result is valid until the next call.
    std::string_view ReadCell() { return _rest.starts_with('"') ? ReadQuotedCell() : ReadPlainCell(); }

    // Returns false if the row has no other cell.
    bool SkipTab() {
        if (!_rest.starts_with('\t')) return false;
        _rest.remove_prefix(1);
        return true;
    }
    void SkipLineEnd() {
        if (_rest.empty()) return;
        _rest.remove_prefix(1);
        ++_line;
    }

private:
    std::string_view ReadPlainCell() {
        std::string_view cell = _rest.substr(0, _rest.find_first_of("\t\n"));
        _rest.remove_prefix(cell.size());
        const bool isLastInRow = !_rest.starts_with('\t');
        if (isLastInRow && cell.ends_with('\r')) cell.remove_suffix(1);
        if (cell.find('\\') == cell.npos) return cell;
        _cell = cell;
        return UnescapeLineBreaks();
    }

    std::string_view ReadQuotedCell() {
        const int firstLine = _line;
        _cell.clear();
        // A quote within a quoted cell is written as two quotes. Each pass reads the text up to the next
        // quote.
        do {
            const size_t quote = _rest.find('"', 1);
            if (quote == _rest.npos) Fail(firstLine, "a quote at the start of a cell is never closed");
            _cell += _rest.substr(1, quote - 1);
            _rest.remove_prefix(quote + 1);
            if (_rest.starts_with('"')) _cell += '"';
        } while (_rest.starts_with('"'));
        _line += int(std::count(_cell.begin(), _cell.end(), '\n'));
        std::erase(_cell, '\r');
        if (_rest.starts_with('\r')) _rest.remove_prefix(1);
        if (!_rest.empty() && _rest[0] != '\t' && _rest[0] != '\n')
            Fail(_line, "a cell that starts with a quote goes on after the closing one; write \"\" inside");
        return UnescapeLineBreaks();
    }

    std::string_view UnescapeLineBreaks() {
        ReplaceAll(_cell, escapedLineBreak, "\n");
        return _cell;
    }

    [[noreturn]] void Fail(int line, std::string_view problem) const {
        throw std::runtime_error(Format("{0}:{1}: {2}", _fileName, line, problem));
    }

    std::string_view _rest;
    const std::string& _fileName;
    int _line = 1;
    std::string _cell;  // a cell whose text differs from that of the file
};

// Writes a cell in a form that stays the same when a spreadsheet opens and saves the table.
void AppendCell(std::string& text, std::string_view cell) {
    const bool needsQuotes = cell.find_first_of("\"\t") != cell.npos;
    const bool isListOfNumbers = cell.find_first_not_of("0123456789,") == cell.npos;
    if (needsQuotes) text += '"';
    for (const char letter : cell) {
        if (letter == '\r') continue;
        if (letter == '\n')
            text += escapedLineBreak;
        else if (letter == '"')
            text += "\"\"";
        else if (letter == ',' && isListOfNumbers)
            text += ", ";  // spreadsheets would read 101,102 as one number
        else
            text += letter;
    }
    if (needsQuotes) text += '"';
}

}  // namespace

Sheet Sheet::FromText(std::string_view text, std::string fileName) {
    if (!IsUtf8(text)) throw std::runtime_error(fileName + " isn't in UTF-8; save it as Unicode (UTF-8)");
    std::string convertedText;
    // Some programs end lines as old Macs did, with \r only.
    const bool hasMacLineEnds = text.find('\n') == text.npos && text.find('\r') != text.npos;
    if (hasMacLineEnds) {
        convertedText = text;
        std::ranges::replace(convertedText, '\r', '\n');
        text = convertedText;
    }
    Sheet sheet(std::move(fileName));
    sheet._text.reserve(text.size());
    TextScanner scanner(text, sheet._fileName);
    while (!scanner.AtEnd()) {
        const int lineNumber = scanner.Line();
        do {
            sheet.AddCell(scanner.ReadCell());
        } while (scanner.SkipTab());
        scanner.SkipLineEnd();
        sheet.EndRow(lineNumber);
    }
    return sheet;
}

std::string Sheet::ToText() const {
    std::string text;
    for (size_t cell = 0; cell < _cells.size(); ++cell) {
        AppendCell(text, Text(cell));
        const bool isLastInRow = (cell + 1) % _columnCount == 0;
        text += isLastInRow ? '\n' : '\t';
    }
    return text;
}

void Sheet::AddCell(std::string_view text) {
    _cells.push_back({uint32_t(_text.size()), uint32_t(text.size())});
    _text += text;
}

void Sheet::EndRow(int lineNumber) {
    const size_t previousRowCount = _rowLineNumbers.size();   // including the header
    const size_t rowStart = previousRowCount * _columnCount;  // the index of its first cell; 0 for the header
    // Spreadsheets often add empty cells at the end of a row.
    while (_cells.size() > rowStart && _cells.back().Length == 0) _cells.pop_back();
    const size_t cellCount = _cells.size() - rowStart;
    if (cellCount == 0) return;

    const bool isHeader = _rowLineNumbers.empty();
    if (isHeader) {
        _columnCount = cellCount;
        const std::string_view firstName = Name(0);
        const bool hasOtherSeparators = firstName.find_first_of(",;") != firstName.npos;
        if (hasOtherSeparators)
            throw std::runtime_error(
                Format("{0}:{1}: there are no tabs between the columns; save it as tab-separated text",
                    _fileName, lineNumber));
    }
    if (cellCount > _columnCount)
        throw std::runtime_error(Format("{0}:{1}: '{2}' stands in a column without a name", _fileName,
            lineNumber, Text(_cells.size() - 1)));
    _cells.resize(rowStart + _columnCount);  // adds empty cells to a short row
    _rowLineNumbers.push_back(lineNumber);
}

std::string Sheet::Location(size_t row) const {
    return Format("{0}:{1}", _fileName, _rowLineNumbers[row + 1]);
}

std::string Sheet::Location(size_t row, size_t column) const {
    if (_columnLineNumbers.empty()) return Format("{0}: {1}", Location(row), Name(column));
    return Format("{0}:{1}: {2}", _fileName, _columnLineNumbers[column], Name(column));
}

std::string Sheet::MissingColumnMessage(std::string_view column) const {
    if (_columnCount == 0) return Format("{0} is empty; its first row names the columns", _fileName);
    if (_columnLineNumbers.empty()) return Format("{0}:1: the column {1} is missing", _fileName, column);
    return Format("{0}: the row {1} is missing", _fileName, column);
}

Sheet Sheet::KeysAsColumns() const {
    if (_columnCount != 2 || Name(0) != "key" || Name(1) != "value")
        throw std::runtime_error(Format("{0}:1: expected the columns key and value", _fileName));
    constexpr size_t keyColumn = 0, valueColumn = 1;
    Sheet converted(_fileName);
    // The keys become the header, and the values the only row below it.
    for (size_t row = 0; row < Rows(); ++row) converted.AddCell(Cell(row, keyColumn));
    for (size_t row = 0; row < Rows(); ++row) converted.AddCell(Cell(row, valueColumn));
    converted._columnCount = Rows();
    // Each new column was a row of this sheet. For the messages of Location(), keep the line numbers of these
    // rows, without that of the header.
    converted._columnLineNumbers.assign(_rowLineNumbers.begin() + 1, _rowLineNumbers.end());
    // The header and the row of values are on no line of the file, so messages about them name line 1.
    converted._rowLineNumbers = {1, 1};
    return converted;
}

}  // namespace Orvanta
