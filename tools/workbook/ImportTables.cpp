/*
 * Checks each sheet of a workbook against the tables whose File equals the sheet's name,
 * collecting problems in one report, and writes the text files only if it stays empty.
 */
#include "workbook/ImportTables.h"

#include "core/Files.h"
#include "data/tables/Table.h"
#include "workbook/ExcelReader.h"

namespace Orvanta {

std::vector<std::string> ImportTables(const std::string& workbook, const std::string& tablesFolder) {
    const std::vector<WorkbookSheet> sheets = ExcelReader::ReadExcelFile(workbook);
    SheetReport report;
    // A workbook that doesn't exist also ends up here, because ReadExcelFile returns no sheets for
    // it.
    if (sheets.empty()) report.Problems.push_back(Format("{0}: there are no tables in it", workbook));
    for (const auto& [name, sheet] : sheets) {
        bool isTable = false;
        for (const AnyTable* table : AnyTable::All()) {
            if (table->File != name) continue;
            isTable = true;
            table->Read(sheet, report);
        }
        if (!isTable)
            report.Problems.push_back(Format("{0}: there is no table of this name", sheet.FileName()));
    }
    // Writing waits until the last sheet is checked.
    if (report.Problems.empty())
        for (const auto& [name, sheet] : sheets)
            ReplaceFile(Format("{0}/{1}.tsv", tablesFolder, name), sheet.ToText());
    return report.Problems;
}

}  // namespace Orvanta
