/*
 * Builds small workbooks and checks what the import makes of them. A test writes or copies a
 * workbook into a fresh folder and passes it to ImportTables with that same folder as the target.
 * Then it compares the .tsv file there and the list of problems with what it expects. An import
 * without mistakes returns an empty list, while a mistake shows up either in that list or as an
 * exception.
 */
#include "workbook/ImportTables.h"

#include <gtest/gtest.h>
#include <zip.h>

#include "core/Files.h"
#include "core/Log.h"
#include "core/Text.h"
#include "support/FreshFolder.h"

namespace Orvanta {
namespace {

struct ZipEntry {
    std::string name, text;
};

// The last argument of zip_source_buffer is 0, so libzip neither copies nor frees the texts. It
// reads them when zip_close writes the archive, so the entries must live and stay unchanged until
// then. A caller may pass a temporary vector, as it lives until the call has returned.
std::string WriteWorkbook(const std::string& folder, const std::vector<ZipEntry>& entries) {
    const std::string path = folder + "/balance.xlsx";
    zip_t* zip = zip_open(path.c_str(), ZIP_CREATE, nullptr);
    for (const ZipEntry& entry : entries)
        zip_file_add(
            zip, entry.name.c_str(), zip_source_buffer(zip, entry.text.data(), entry.text.size(), 0), 0);
    EXPECT_EQ(zip_close(zip), 0);
    return path;
}

// Holds the least that leads from a table's name to its rows: the sheet's r:id 'rId3' is looked up
// among the relationships, which point to sheet1.xml. The shared texts have the indexes 0 to 2,
// and the last one is split into two runs, 'ko' and '_kr', that must be joined to 'ko_kr'.
std::vector<ZipEntry> WorkbookWith(std::string table, std::string rows) {
    return {
        {"xl/workbook.xml",
            "<workbook><sheets><sheet name=\"" + table + "\" r:id=\"rId3\"/></sheets></workbook>"},
        {"xl/_rels/workbook.xml.rels",
            "<Relationships><Relationship Id=\"rId3\" Target=\"worksheets/sheet1.xml\"/></Relationships>"},
        {"xl/sharedStrings.xml",
            "<sst><si><t>key</t></si><si><t>en_us</t></si><si><r><t>ko</t></r><r><t>_kr</t></r></si></sst>"},
        {"xl/worksheets/sheet1.xml", "<worksheet><sheetData>" + rows + "</sheetData></worksheet>"},
    };
}

// The first workbook leaves out row 2 and cell B3: the row disappears, but the cell becomes an
// empty field. A line break turns into a backslash and an n, and a text with quotes is quoted with
// its quotes doubled. In the second one, cells without a reference follow one another from A to H,
// then K2 skips two columns. The row is also filled up with empty fields to the 14 columns of the
// header.
TEST(ImportTables, WritesTheSheetsOfAWorkbookAsTextTables) {
    const struct {
        const char *table, *rows, *text;
    } cases[] = {
        {"LocalizationData",
            "<row r='1'><c r='A1' t='s'><v>0</v></c><c r='B1' t='s'><v>1</v></c><c r='C1' "
            "t='s'><v>2</v></c></row>"
            "<row r='3'><c r='A3' t='str'><v>go</v></c>"
            "<c r='C3' t='inlineStr'><is><t>준비,\n\"출발\"</t></is></c></row>",
            "key\ten_us\tko_kr\ngo\t\t\"준비,\\n\"\"출발\"\"\"\n"},
        {"Buffs",
            "<row><c t='str'><v>id</v></c><c t='str'><v>type</v></c><c t='str'><v>role</v></c>"
            "<c t='str'><v>priority</v></c><c t='str'><v>only_for_runners</v></c>"
            "<c t='str'><v>is_block_input</v></c><c t='str'><v>is_block_damage</v></c>"
            "<c t='str'><v>buff_stat_ids</v></c><c t='str'><v>block_types</v></c>"
            "<c t='str'><v>erase_types</v></c><c t='str'><v>erase_by_damage</v></c>"
            "<c t='str'><v>buff_effect_path</v></c><c t='str'><v>other_buff_effect_path</v></c>"
            "<c t='str'><v>buff_sound_id</v></c></row>"
            "<row><c><v>7</v></c><c t='str'><v>Slow</v></c><c t='str'><v>Harm</v></c><c><v>1</v></c>"
            "<c t='b'><v>0</v></c><c t='b'><v>0</v></c><c t='b'><v>1</v></c><c><v>3</v></c>"
            "<c r='K2' t='b'><v>0</v></c></row>",
            "id\ttype\trole\tpriority\tonly_for_runners\tis_block_input\tis_block_damage\tbuff_stat_ids\t"
            "block_types\terase_types\terase_by_damage\tbuff_effect_path\tother_buff_effect_path\tbuff_sound_"
            "id\n"
            "7\tSlow\tHarm\t1\tFALSE\tFALSE\tTRUE\t3\t\t\tFALSE\t\t\t\n"},
    };
    for (const auto& c : cases) {
        const std::string folder = FreshFolder();
        const std::string workbook = WriteWorkbook(folder, WorkbookWith(c.table, c.rows));
        // Join makes one string of the problems, so a failure prints them instead of only their
        // number.
        EXPECT_EQ(Join(ImportTables(workbook, folder), "\n"), "");
        EXPECT_EQ(ReadFile(Format("{0}/{1}.tsv", folder, c.table)), c.text);
    }
}

// The workbook comes from the test files because this older format is no zip archive that
// WriteWorkbook could make. The expected table holds plain numbers, such as 25 and -3.
TEST(ImportTables, ReadsTheResultsOfFormulasInAnOlderWorkbook) {
    const std::string workbook = ReadFile(TEST_FILES "/workbook/BuffStats.xls");
    for (const char* extraBytes : {"", "odd"}) {  // some programs append extra bytes
        const std::string folder = FreshFolder(), file = folder + "/old.xls";
        ReplaceFile(file, workbook + extraBytes);
        EXPECT_EQ(Join(ImportTables(file, folder), "\n"), "");
        EXPECT_EQ(ReadFile(folder + "/BuffStats.tsv"), "id\ttype\tvalue\n1\tMaxHp\t25\n2\tMaxSpeed\t-3\n");
    }
}

// Rows are counted with the header as row 1, so a mistake in the first row of data is reported as
// 'BuffStats:2'. The shared text 3 is missing because WorkbookWith only has 0 to 2, and the last
// case never closes its second row.
TEST(ImportTables, ChangesNothingIfTheWorkbookHasAMistake) {
    const std::string header =
        "<row><c t='str'><v>id</v></c><c t='str'><v>type</v></c><c t='str'><v>value</v></c></row>";
    const struct {
        const char* table;
        std::string rows;
        const char* problem;
    } cases[] = {
        {"BuffStats",
            header + "<row><c><v>1</v></c><c t='str'><v>MaxHp</v></c><c t='str'><v>much</v></c></row>",
            "BuffStats:2: value: 'much' is wrong; expected a number"},
        {"Notes", header, "Notes: there is no table of this name"},
        {"BuffStats", header + "<row><c r='A2' t='e'><v>#REF!</v></c></row>", "#REF! in cell A2"},
        {"BuffStats", header + "<row><c r='ZZZZZZZZ2'/></row>", "there is no cell ZZZZZZZZ2"},
        {"BuffStats", header + "<row><c t='s'><v>3</v></c></row>", "a text is missing"},
        {"BuffStats", header + "<row>", "sheet1.xml is damaged"},
    };
    for (const auto& c : cases) {
        const std::string folder = FreshFolder();
        // A table from before the import shows whether a failed import overwrites or empties it.
        ReplaceFile(folder + "/BuffStats.tsv", "as it was");
        std::string problems;
        try {
            problems = Join(ImportTables(WriteWorkbook(folder, WorkbookWith(c.table, c.rows)), folder), "\n");
        } catch (const std::exception& error) {
            // Some mistakes may be returned and others thrown. Both end in the same string, so the
            // cases needn't say which way they take.
            problems = error.what();
        }
        EXPECT_NE(problems.find(c.problem), std::string::npos) << problems;
        EXPECT_EQ(ReadFile(folder + "/BuffStats.tsv"), "as it was");
        // The two files are the workbook and the old table. A third one would be a leftover of the
        // failed import.
        EXPECT_EQ(ListFiles(folder).size(), 2u);
    }
}

TEST(ImportTables, ReportsAMissingWorkbook) {
    std::string log;
    // Each line replaces the one before, so the check below sees the last line of the log. The
    // lambda refers to the string, which therefore has to be declared before the redirection.
    const LogRedirection capture([&log](LogLevel, std::string_view line) { log = line; });
    EXPECT_EQ(ImportTables("none.xlsx", FreshFolder()).size(), 1u);
    EXPECT_EQ(log, "File not found: none.xlsx");
}

}  // namespace
}  // namespace Orvanta
