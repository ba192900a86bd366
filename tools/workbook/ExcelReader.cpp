/*
 * Turns a workbook into one Sheet of text cells for each sheet it lists. ReadExcelFile hands files
 * in the old format to ReadOldWorkbook. For the others it opens the ZIP archive, loads the shared
 * texts, then follows the relation ids in the workbook's list to the XML file of each sheet, which
 * SheetReader walks row by row. Content problems end in Package::Fail, which throws, so the caller
 * gets no partial result.
 */
#include "workbook/ExcelReader.h"

#include <zip.h>

#include <map>
#include <pugixml.hpp>
#include <stdexcept>

#include "core/Files.h"
#include "core/Log.h"
#include "core/Text.h"
#include "foundations/Numbers.h"
#include "workbook/OldWorkbook.h"

namespace Orvanta {

namespace {

constexpr int MaxColumns = 16384;  // the limit of the file format

// A workbook, which is a ZIP archive of XML files.
class Package {
public:
    explicit Package(const std::string& path) : _path(path) {
        int error = 0;
        _zip.reset(zip_open(path.c_str(), ZIP_RDONLY, &error));
        if (!_zip) Fail("it is no workbook");
    }

    pugi::xml_document Read(const std::string& name) const {
        pugi::xml_document document;
        const std::unique_ptr<zip_file_t, decltype(&zip_fclose)> file(
            zip_fopen(_zip.get(), name.c_str(), 0), zip_fclose);
        if (!file) Fail(name + " is missing");
        std::string text;
        char part[1 << 16];
        zip_int64_t length;
        while ((length = zip_fread(file.get(), part, sizeof part)) > 0) text.append(part, size_t(length));
        // Whitespace is kept where it is the only content of an element, so a text of a single
        // space doesn't become empty.
        const auto parsed = document.load_buffer(
            text.data(), text.size(), pugi::parse_default | pugi::parse_ws_pcdata_single);
        // A failed read ends the loop above just like the end of the file does. Only the negative
        // length tells them apart.
        if (length < 0 || !parsed) Fail(name + " is damaged");
        return document;
    }
    bool Has(const std::string& name) const { return zip_name_locate(_zip.get(), name.c_str(), 0) >= 0; }

    [[noreturn]] void Fail(std::string_view problem) const {
        throw std::runtime_error(Format("can't read {0}: {1}", _path, problem));
    }

private:
    // This is only a reference, so the string given to the constructor must outlive the package.
    const std::string& _path;
    std::unique_ptr<zip_t, decltype(&zip_discard)> _zip{nullptr, zip_discard};
};

// Texts with several formats consist of several runs.
std::string TextOf(const pugi::xml_node& node) {
    // A text without runs is directly in "t". Runs "Hel" and "lo" give "Hello".
    std::string text = node.child("t").text().get();
    for (const pugi::xml_node run : node.children("r")) text += run.child("t").text().get();
    return text;
}

class SheetReader {
public:
    SheetReader(const Package& package, std::vector<std::string> sharedTexts)
        : _package(package),
          _sharedTexts(std::move(sharedTexts)) {}

    Sheet Read(const std::string& name, std::string source) const {
        Sheet sheet(std::move(source));
        const pugi::xml_document document = _package.Read(name);
        int line = 0;
        for (const pugi::xml_node row : document.child("worksheet").child("sheetData").children("row")) {
            // A row without a number follows the previous one. The number is passed to EndRow, so
            // it stays right when the workbook leaves out empty rows.
            line = row.attribute("r").as_int(line + 1);
            int next = 0;
            for (const pugi::xml_node cell : row.children("c")) {
                const int column = ColumnOf(cell.attribute("r").value(), next);
                // Empty cells can be left out of the XML. If D follows A, next is 1 and column is
                // 3, so two empty cells keep D in its place.
                for (; next < column; ++next) sheet.AddCell({});
                sheet.AddCell(TextOfCell(cell));
                ++next;
            }
            sheet.EndRow(line);
        }
        return sheet;
    }

private:
    // Returns 2 for "C7". Cells without a position follow the previous cell.
    int ColumnOf(std::string_view place, int next) const {
        int column = 0;
        // The letters are digits in base 26 with A as 1: "AB" gives 1 * 26 + 2 = 28, so index 27.
        // Stopping beyond the limit keeps long input from overflowing.
        for (size_t i = 0; i < place.size() && place[i] >= 'A' && place[i] <= 'Z' && column <= MaxColumns;
             ++i)
            column = column * 26 + place[i] - 'A' + 1;
        if (column == 0) return next;
        // Here column counts from 1, but next from 0. After A to C next is 3, so a second C (3 <=
        // 3) fails, as does any step backwards.
        if (column > MaxColumns || column <= next) _package.Fail(Format("there is no cell {0}", place));
        return column - 1;
    }

    std::string TextOfCell(const pugi::xml_node& cell) const {
        const std::string_view type = cell.attribute("t").value();
        const std::string value = cell.child("v").text().get();
        if (type == "inlineStr") return TextOf(cell.child("is"));
        if (type == "s") {
            // The value of such a cell is an index into the shared texts, not the text itself.
            const auto index = ParseNumber<int32_t>(value);
            if (!index || *index < 0 || size_t(*index) >= _sharedTexts.size())
                _package.Fail("a text is missing");
            return _sharedTexts[size_t(*index)];
        }
        if (type == "b") return value == "1" ? "TRUE" : "FALSE";
        if (type == "e") _package.Fail(Format("{0} in cell {1}", value, cell.attribute("r").value()));
        // 0.1 may be stored as 0.10000000000000001.
        const auto number = type == "str" ? std::nullopt : ParseNumber<double>(value);
        // Text results of formulas ("str") skip the number parsing, so "007" isn't turned into 7.
        // Values that don't parse stay as they are.
        return number ? Format("{0}", *number) : value;
    }

    const Package& _package;
    std::vector<std::string> _sharedTexts;
};

}  // namespace

std::vector<WorkbookSheet> ExcelReader::ReadExcelFile(const std::string& filePath) {
    if (!FileExists(filePath)) {
        ConsoleLog(LogLevel::Error, Format("File not found: {0}", filePath));
        return {};
    }
    // The first bytes decide, not the file extension. This comes before Package, which accepts
    // only ZIP archives.
    if (IsOldWorkbook(filePath)) return ReadOldWorkbook(filePath);
    const Package package(filePath);

    std::vector<std::string> texts;
    if (package.Has("xl/sharedStrings.xml")) {
        const pugi::xml_document shared = package.Read("xl/sharedStrings.xml");
        // Cells refer to these texts by position, so empty ones must be kept too.
        for (const pugi::xml_node text : shared.child("sst").children("si")) texts.push_back(TextOf(text));
    }

    std::map<std::string, std::string> files;
    const pugi::xml_document relations = package.Read("xl/_rels/workbook.xml.rels");
    for (const pugi::xml_node relation : relations.child("Relationships").children())
        files[relation.attribute("Id").value()] = relation.attribute("Target").value();

    std::vector<WorkbookSheet> sheets;
    const SheetReader reader(package, std::move(texts));
    const pugi::xml_document workbook = package.Read("xl/workbook.xml");
    for (const pugi::xml_node sheet : workbook.child("workbook").child("sheets").children("sheet")) {
        const std::string name = sheet.attribute("name").value();
        const std::string& file = files[sheet.attribute("r:id").value()];
        // Targets are relative to "xl" unless they start with a slash: "worksheets/sheet1.xml"
        // becomes "xl/worksheets/sheet1.xml".
        const std::string path = file.starts_with('/') ? file.substr(1) : "xl/" + file;
        sheets.push_back({name, reader.Read(path, Format("{0}/{1}", filePath, name))});
    }
    return sheets;
}

}  // namespace Orvanta
