#include "workbook/OldWorkbook.h"

#include <cstdio>
#include <cstdlib>
#include <fstream>
#include <memory>
#include <nlohmann/json.hpp>
#include <stdexcept>

#include "core/Json.h"
#include "core/Text.h"

namespace Orvanta {

namespace {

// Uses Python's xlrd, because it reads the results of formulas. The C libraries read formulas as empty cells.
constexpr const char* Script = R"(
import json, os, sys, xlrd

def value(cell, row, column):
    if cell.ctype == xlrd.XL_CELL_BOOLEAN:
        return bool(cell.value)
    if cell.ctype == xlrd.XL_CELL_ERROR:
        sys.exit(xlrd.error_text_from_code[cell.value] + ' in cell ' + xlrd.cellname(row, column))
    return cell.value

try:
    book = xlrd.open_workbook(sys.argv[1], logfile=open(os.devnull, 'w'))  # the log contains harmless warnings
except Exception:
    sys.exit('it is damaged')
json.dump({sheet.name: [[value(cell, row, column) for column, cell in enumerate(sheet.row(row))]
                        for row in range(sheet.nrows)] for sheet in book.sheets()}, sys.stdout)
)";

// Returns the output of the script with its errors, and whether it succeeded. The script and the path are
// passed as environment variables, so that the shell can't interpret them.
std::pair<std::string, bool> RunScript(const std::string& filePath) {
    setenv("SCRIPT", Script, 1);
    setenv("WORKBOOK", filePath.c_str(), 1);
    FILE* reader = popen("/usr/bin/python3 -c \"$SCRIPT\" \"$WORKBOOK\" 2>&1", "r");
    if (!reader) return {"there is no python3", false};
    std::string output;
    char part[1 << 16];
    while (const size_t length = fread(part, 1, sizeof part, reader)) output.append(part, length);
    return {output, pclose(reader) == 0};
}

std::string TextOf(const Json& cell) {
    if (cell.is_boolean()) return cell.get<bool>() ? "TRUE" : "FALSE";
    return cell.is_number() ? Format("{0}", cell.get<double>()) : cell.get<std::string>();
}

}  // namespace

bool IsOldWorkbook(const std::string& filePath) {
    std::string begin(4, 0);
    std::ifstream(filePath, std::ios::binary).read(begin.data(), 4);
    return begin == "\xD0\xCF\x11\xE0";
}

std::vector<WorkbookSheet> ReadOldWorkbook(const std::string& filePath) {
    const auto [output, isRead] = RunScript(filePath);
    if (!isRead) throw std::runtime_error(Format("can't read {0}: {1}", filePath, output));
    const Json workbook = ParseJson(output, filePath);
    std::vector<WorkbookSheet> sheets;
    for (const auto& [name, rows] : workbook.items()) {
        Sheet sheet(Format("{0}/{1}", filePath, name));
        for (size_t row = 0; row < rows.size(); ++row) {
            for (const Json& cell : rows[row]) sheet.AddCell(TextOf(cell));
            sheet.EndRow(int(row) + 1);
        }
        sheets.push_back({name, std::move(sheet)});
    }
    return sheets;
}

}  // namespace Orvanta
