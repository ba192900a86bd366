/*
 * Puts the text of a test in place of a table. ReplaceTable turns the text into a sheet, which the
 * matching tables read and install. TuneTable copies the original sheet, exchanges the named
 * values and passes the result to ReplaceTable as text.
 */
#include "data/ReplaceTable.h"

#include <gtest/gtest.h>

#include "assets/Assets.h"
#include "core/Text.h"
#include "data/tables/Table.h"

namespace Orvanta {

void ReplaceTable(std::string_view file, std::string_view text) {
    const Sheet sheet = Sheet::FromText(text, std::string(file));
    for (const AnyTable* table : AnyTable::All()) {
        // The loop goes on after a match, so every table that reads this file gets the new rows.
        if (table->File != file) continue;
        SheetReport report;
        table->Install(table->Read(sheet, report));
        EXPECT_EQ(Join(report.Problems, "\n"), "");
    }
}

void TuneTable(std::string_view file, std::string_view values) {
    // Turns the lines of keys and values into columns with a single row, which is why newCell
    // reads row 0.
    const Sheet newValues = Sheet::FromText(values, "").KeysAsColumns();
    std::vector<bool> isKnown(newValues.Columns());
    const auto newCell = [&](std::string_view name, std::string_view cell) {
        for (size_t i = 0; i < newValues.Columns(); ++i) {
            if (newValues.Name(i) != name) continue;
            // Remembers that the name exists, so that a misspelled one fails at the end of
            // TuneTable instead of changing nothing.
            isKnown[i] = true;
            return newValues.Cell(0, i);
        }
        return cell;
    };

    // Starts from the asset and not from the installed rows, so a second call for the same file
    // drops the values of the first.
    const Asset<Sheet> original = Assets().Load<Sheet>(Format("tables/{0}", file));
    const bool hasKeys = original->Name(0) == "key";
    Sheet sheet{std::string(file)};
    for (size_t column = 0; column < original->Columns(); ++column) sheet.AddCell(original->Name(column));
    sheet.EndRow(1);
    for (size_t row = 0; row < original->Rows(); ++row) {
        for (size_t column = 0; column < original->Columns(); ++column) {
            const std::string_view cell = original->Cell(row, column);
            if (hasKeys)
                sheet.AddCell(column == 0 ? cell : newCell(original->Cell(row, 0), cell));
            else
                sheet.AddCell(newCell(original->Name(column), cell));
        }
        sheet.EndRow(int(row) + 2);
    }
    for (size_t i = 0; i < isKnown.size(); ++i)
        EXPECT_TRUE(isKnown[i]) << file << " has no " << newValues.Name(i);
    ReplaceTable(file, sheet.ToText());
}

}  // namespace Orvanta
