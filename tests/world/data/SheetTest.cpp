/*
 * Checks how tab-separated text becomes a Sheet and how a Sheet is written back. The cases cover
 * the line ends, quotes and empty cells that different programs produce, and the errors for text
 * that can't be read. Whatever is read is also written and read again, so FromText and ToText have
 * to change together.
 */
#include "data/tables/Sheet.h"

#include <gtest/gtest.h>

#include "core/Text.h"

namespace Orvanta {
namespace {

// Returns the cells of all rows, such as "a,b;c,d".
std::string Cells(const Sheet& sheet) {
    // The names of the columns are not among the rows. Each row yields as many cells as there are
    // columns, so a short row shows its missing cells as empty: "1" under two columns gives "1,".
    std::vector<std::string> rows;
    for (size_t row = 0; row < sheet.Rows(); ++row) {
        std::vector<std::string_view> cells;
        for (size_t column = 0; column < sheet.Columns(); ++column) cells.push_back(sheet.Cell(row, column));
        rows.push_back(Join(cells, ","));
    }
    return Join(rows, ";");
}

TEST(Sheet, ReadsWhatEditorsAndSpreadsheetsWrite) {
    const struct {
        // In the case of empty cells and rows, the unnamed columns at the end of the header are
        // dropped and so are the blank rows, which leaves "1," and ",go".
        const char *what, *text, *cells;
    } cases[] = {
        {"plain", "key\ttext\n1\t달리기\n", "1,달리기"},
        {"no last line end", "key\ttext\n1\tgo", "1,go"},
        {"from Windows", "\xEF\xBB\xBFkey\ttext\r\n1\tgo\r\n2\t\r\n", "1,go;2,"},
        {"from a Mac", "key\ttext\r1\tgo\r", "1,go"},
        {"empty cells and rows", "key\ttext\t\t\n1\n\t\t\n\n\tgo\t\t\n", "1,;,go"},
        {"quotes inside", "key\ttext\n1\tsay \"go\"", "1,say \"go\""},
        {"quotes by a spreadsheet", "key\ttext\n\"\"\"1\"\"\"\t\"say \"\"go\"\"\"\n2\t\"\"",
            "\"1\",say \"go\";2,"},
        {"line breaks", "key\ttext\n1\tready\\ngo\n\"2\"\t\"ready\r\ngo\"\n", "1,ready\ngo;2,ready\ngo"},
        {"a tab in a text", "key\ttext\n1\t\"a\tb\"", "1,a\tb"},
        {"nothing", "", ""},
    };
    for (const auto& c : cases) {
        const Sheet sheet = Sheet::FromText(c.text, "x.tsv");
        EXPECT_EQ(Cells(sheet), c.cells) << c.what;
        // The text that the sheet writes must have the same cells.
        EXPECT_EQ(Cells(Sheet::FromText(sheet.ToText(), "x.tsv")), c.cells) << c.what;
    }
}

TEST(Sheet, WritesARowOnALineAndQuotesAsSpreadsheetsDo) {
    Sheet sheet("x.tsv");
    for (const char* cell : {"key", "text", "note"}) sheet.AddCell(cell);
    sheet.EndRow(1);
    // Two cells under three columns: ToText fills up the row, hence the tab at its end. The line
    // break becomes a backslash and an n, which keeps the row on one line.
    for (const char* cell : {"1", "say \"go\"\r\nnow"}) sheet.AddCell(cell);
    sheet.EndRow(2);
    EXPECT_EQ(sheet.ToText(), "key\ttext\tnote\n1\t\"say \"\"go\"\"\\nnow\"\t\n");
}

TEST(Sheet, ReportsTheLineThatCannotBeRead) {
    const struct {
        const char *text, *error;
    } cases[] = {
        {"key\n1\n2\tx\n", "x.tsv:3: 'x' stands in a column without a name"},
        {"key,text\n1,go\n", "x.tsv:1: there are no tabs between the columns; save it as tab-separated text"},
        {"key\n\xB4\xDE", "x.tsv isn't in UTF-8; save it as Unicode (UTF-8)"},
        {"key\n\n\"1\n2", "x.tsv:3: a quote at the start of a cell is never closed"},
        {"key\n\"a\nb\" c\n",
            "x.tsv:3: a cell that starts with a quote goes on after the closing one; write \"\" inside"},
    };
    for (const auto& c : cases) {
        try {
            Sheet::FromText(c.text, "x.tsv");
            // Reached only if FromText accepts the text; an exception of another type fails the
            // test by leaving it.
            ADD_FAILURE() << c.text;
        } catch (const std::runtime_error& error) {
            EXPECT_STREQ(error.what(), c.error);
        }
    }
}

}  // namespace
}  // namespace Orvanta
