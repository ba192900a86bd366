/*
 * Reads rows of small text sheets into records and compares the values and the reported problems.
 * The initializers of a record's fields describe its columns: RecordReader::For checks the header
 * against them, Read converts one row, and both add what is wrong to the same SheetReport. Two
 * tests use a table of boats, and the last one reads rows of levels with and without the thorough
 * checks.
 */
#include "data/tables/Column.h"

#include <gtest/gtest.h>

#include "core/Vector.h"

namespace Orvanta {
namespace {

// Cells contain these names in exactly this case: 'Main' is read, while 'main' is reported.
enum class Sail { Main, Jib };

// Without a default, an empty cell is a mistake for a number such as id, while a text, a list or
// the vector is then just empty.
struct BoatData {
    int ID = Column("id");
    std::string Name = Column("name");
    float Speed = Column("speed").Default(4.5);
    bool Racing = Column("racing").Default(true);
    Sail First = Column("first_sail").Default(Sail::Jib);
    // Blanks around a part are dropped, so ' Main | Jib' gives two sails. The empty part after the
    // bar in 'Main|' is reported.
    std::vector<Sail> Sails = Column("sails").SplitAt('|');
    std::vector<int> Crew = Column("crew");
    // Gathers buoy_1, buoy_2 and so on in one list. The numbers must have no gap: buoy_3 right
    // after buoy_1 is reported.
    std::vector<int> Buoys = Columns("buoy");
    Vector3 Berth = Column("berth");
};

// The order differs from that of the fields, and the two buoys stand apart, so the tests only pass
// if columns are found by name.
const char* const columns = "buoy_1\tid\tname\tspeed\tracing\tfirst_sail\tsails\tcrew\tbuoy_2\tberth\n";

TEST(Columns, FillTheFieldsOfARecord) {
    SheetReport report;
    const Sheet sheet = Sheet::FromText(
        std::string(columns) +
            "7\t1\t 바다 \t1e1\tFALSE\tMain\t Main | Jib\t3 , 4\t8\t(1.5, 2, -3)\n0\t2\t\t\t\t\t\t\t0\n",
        "boats.tsv");
    RecordReader reader = RecordReader::For<BoatData>(sheet, report);

    const BoatData full = reader.Read<BoatData>(0);
    EXPECT_EQ(full.ID, 1);
    EXPECT_EQ(full.Name, " 바다 ");
    EXPECT_EQ(full.Speed, 10);
    EXPECT_FALSE(full.Racing);
    EXPECT_EQ(full.First, Sail::Main);
    EXPECT_EQ(full.Sails, (std::vector{Sail::Main, Sail::Jib}));
    EXPECT_EQ(full.Crew, (std::vector{3, 4}));
    EXPECT_EQ(full.Buoys, (std::vector{7, 8}));
    EXPECT_EQ(full.Berth, Vector3(1.5, 2, -3));

    // The second record is not read from the sheet but built in code, with only two fields set.
    // Both must have the same values, so the defaults given to Column also apply to records that
    // code creates.
    for (const BoatData& bare : {reader.Read<BoatData>(1), BoatData{.ID = 2, .Buoys = {0, 0}}}) {
        EXPECT_EQ(bare.ID, 2);
        EXPECT_EQ(bare.Name, "");
        EXPECT_EQ(bare.Speed, 4.5);
        EXPECT_TRUE(bare.Racing);
        EXPECT_EQ(bare.First, Sail::Jib);
        EXPECT_TRUE(bare.Sails.empty() && bare.Crew.empty());
        EXPECT_EQ(bare.Buoys, (std::vector{0, 0}));
        EXPECT_EQ(bare.Berth, Vector3());
    }
    EXPECT_EQ(Join(report.Problems, "\n"), "");
}

TEST(Columns, ReportWhichCellIsWrong) {
    SheetReport report;
    const Sheet sheet = Sheet::FromText(
        std::string(columns) + "\t\tx\tfast\t1\tmain\tMain|\t3;4\t1.5\t(1, 2)\n", "boats.tsv");
    RecordReader::For<BoatData>(sheet, report).Read<BoatData>(0);
    EXPECT_EQ(Join(report.Problems, "\n"),
        "boats.tsv:2: id: is empty; expected a whole number\n"
        "boats.tsv:2: speed: 'fast' is wrong; expected a number\n"
        "boats.tsv:2: racing: '1' is wrong; expected TRUE or FALSE\n"
        "boats.tsv:2: first_sail: 'main' is wrong; expected one of Main, Jib\n"
        "boats.tsv:2: sails: is empty; expected one of Main, Jib\n"
        "boats.tsv:2: crew: '3;4' is wrong; expected a whole number\n"
        "boats.tsv:2: buoy_1: is empty; expected a whole number\n"
        "boats.tsv:2: buoy_2: '1.5' is wrong; expected a whole number\n"
        "boats.tsv:2: berth: '(1, 2)' is wrong; expected (x, y, z)");

    // A default value stands for an empty cell, not for a missing column.
    SheetReport missing;
    // The sheet has no rows and Read is not called, so these problems come from comparing the
    // header with the fields.
    RecordReader::For<BoatData>(
        Sheet::FromText("id\tname\tracing\tfirst_sail\tsails\tcrew\tbuoy_1\tbuoy_3\n", "boats.tsv"), missing);
    EXPECT_EQ(Join(missing.Problems, "\n"),
        "boats.tsv:1: the column speed is missing\n"
        "boats.tsv:1: buoy_3: expected the number 2\n"
        "boats.tsv:1: the column berth is missing");
}

struct CrewLevelData {
    // Levels go up by one or start again at 1: the rows 1, 2, 1 are fine, but a 3 right after 1 is
    // reported.
    int Level = Column("level").Counted();
    float Drift = Column("drift").Signed();
    float Speed = Column("speed");
    // The first case has -1 in this column and must pass, although the column isn't Signed.
    int NextId = Column("next_id").Default(-1);
    // The cell may be empty, but if it is filled it needs two values.
    std::vector<int> Watches = Column("watches").Values(2);
    std::string Song = Column("song");
};

TEST(Columns, AreOnlyCheckedForLikelyMistakesIfThorough) {
    const struct {
        const char *rows, *problems;
    } cases[] = {
        {"1\t-1\t5\t-1\t4, 8\tAhoy\n2\t1\t5\n1\t1\t5\n", ""},
        {"1\t1\t-5\n", "2: speed: '-5' is wrong; expected no sign"},
        {"1\t1\t5\n3\t1\t5\n", "3: level: '3' is wrong; expected 2"},
        {"1\t1\t5\t\t4, 8, 12\n", "2: watches: '4, 8, 12' is wrong; expected 2 values"},
        {"1\t1\t5\t\t\tAhoy \n", "2: song: 'Ahoy ' is wrong; expected no blank at either end"},
    };
    for (const auto& c : cases) {
        const Sheet sheet =
            Sheet::FromText(std::string("level\tdrift\tspeed\tnext_id\twatches\tsong\n") + c.rows, "");
        for (const bool thorough : {true, false}) {
            SheetReport report{.IsThorough = thorough};
            RecordReader reader = RecordReader::For<CrewLevelData>(sheet, report);
            // One reader goes through all rows in order, since the level expected in a row depends
            // on the row before.
            for (size_t row = 0; row < sheet.Rows(); ++row) reader.Read<CrewLevelData>(row);
            const std::string problems = Join(report.Problems, "\n");
            // The sheet has an empty name, so a problem starts with the colon that precedes its
            // line number. Without IsThorough, the same rows must give no problem at all.
            EXPECT_EQ(problems, thorough && *c.problems ? Format(":{0}", c.problems) : "");
        }
    }
}

}  // namespace
}  // namespace Orvanta
