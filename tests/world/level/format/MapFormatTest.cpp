/*
 * Checks how map records turn into the bytes of a map file and back, and what the records report
 * about a map. FullMap supplies a well-filled map for the round trip, while files put together
 * with MapFileWriter stand for input from elsewhere. Reading has three outcomes that the tests
 * keep apart: a map, an empty optional when the file holds the other known class, and a
 * MalformedMap exception, which RejectionOf turns into text.
 */
#include "level/format/MapFormat.h"

#include <algorithm>
#include <limits>
#include <set>

#include "platform/support/Fuzz.h"
#include "world/level/format/MapFileWriter.h"

namespace Orvanta {
namespace {

// Returns a map with an object of each kind, and with some settings that differ from the defaults.
UserLevelData FullMap() {
    UserLevelData map;
    map.Name = "Harbour";
    map.CreatorId = "Orvanta";
    map.AuthorId = "someone old";
    map.ThemeID = 2;
    map.ModeType = ModeType::TimeAttack;
    map.DeadZoneOn = false;
    // Walks the table that describes the members, so a list added to it gets an item here without
    // a change. Offset counts bytes, hence the cast to char*. The lines below use item 0 of
    // several lists and rely on this loop having run.
    for (const auto& list : MapRecords::ClassOf<UserLevelData>().Members)
        if (list.Type.Form == MapRecords::MemberForm::List)
            list.Type.MakeItem(reinterpret_cast<char*>(&map) + list.Offset, 0);

    map.ChunkSaves = {{{0, 0}, {{3, {-4, 2}, TileBlockType::RampLeft}, {1, {-3, 2}}}}, {{1, 0}, {}}};
    map.WireSaves = {{1, {0, 9}}};
    map.ClimbSaves = {{2, {7, 1}, ClimbDirection::Right}};
    map.DecorationSaves = {{5, {1, 1}, 90}};
    map.PassingTurretSaves[0].Grid = {-8, 5};
    // The gap at index 2 matters: a reader that closed gaps would move the last place from index 3
    // to 2.
    map.SpawnPointSaves[0].SubPoints = {Grid{2, 0}, Grid{1, 0}, std::nullopt, Grid{-1, 0}};
    map.MovingPlatformSaves[0].PathInfos = {{0, 0}, {5, 0}};
    // Three characters take seven bytes in UTF-8, 3 + 3 + 1, so a length counted in characters
    // would cut the text.
    map.TextBoxBlockSaves[0].Text = "달려!";
    map.NpcSaves[0].Data = {.NpcId = "guard", .AIType = NpcAIType::EnableJump};
    map.PathBlockerConnections = {{{1, 2}, {3, 4}}};
    map.Behind = "Castle Night";
    return map;
}

std::vector<uint8_t> Bytes(std::string_view text) {
    return {text.begin(), text.end()};
}

// Compares with a file laid out by hand, because a round trip would also pass if writing and
// reading shared the same mistake.
TEST(MapFormat, WritesMetaDataByteForByte) {
    UserLevelMetaData metaData;
    metaData.DocId = "u1-Two Towers";
    metaData.Name = "Two Towers";
    metaData.ThemeID = 7;
    metaData.CameraMode = Orvanta::CameraMode::Personal;

    const std::string enumeration = "Orvanta.Engine.UserLevelEditor.UserLevelDataFlag";
    MapFileWriter file;
    file.Begin();
    file.Class(1, "Orvanta.Engine.UserLevelEditor.UserLevelMetaData",
        {{"FlagData", MapFileWriter::OfClass, enumeration}, {"DocId", MapFileWriter::OfText},
            {"Name", MapFileWriter::OfText}, {"CreatorId", MapFileWriter::OfText},
            {"CreatorTag", MapFileWriter::OfText}, {"AuthorId", MapFileWriter::OfText},
            {"AuthorNickname", MapFileWriter::OfText}, {"ThemeID", MapFileWriter::OfInt},
            {"ModeType", MapFileWriter::OfClass, "Orvanta.Engine.ModeType"},
            {"CameraMode", MapFileWriter::OfClass, "Orvanta.Core.CameraMode"}});
    // An enumeration is stored in place as a class with one integer. These records count their ids
    // down from -1, while the texts count up from 3.
    file.Class(-1, enumeration, {{"value__", MapFileWriter::OfInt}}).Int(0);
    // The values follow in the order of the members above. The four texts from CreatorId to
    // AuthorNickname are unset and must come out as nulls.
    file.Text(3, "u1-Two Towers").Text(4, "Two Towers").Null().Null().Null().Null();
    file.Int(7);
    file.Class(-2, "Orvanta.Engine.ModeType", {{"value__", MapFileWriter::OfInt}}).Int(0);
    file.Class(-3, "Orvanta.Core.CameraMode", {{"value__", MapFileWriter::OfInt}}).Int(1);
    EXPECT_EQ(ToMapFile(metaData), file.End());
}

TEST(MapFormat, ReadsBackWhatItWrites) {
    const std::string written = ToMapFile(FullMap());
    const std::optional<UserLevelData> read = FromMapFile<UserLevelData>(written + "what follows is ignored");
    ASSERT_TRUE(read);
    // Comparing the rewritten bytes covers all that was written. A value lost while writing would
    // be missing from both files, though, so the checks below look at single values.
    EXPECT_EQ(ToMapFile(*read), written);
    EXPECT_EQ(read->ModeType, ModeType::TimeAttack);
    EXPECT_EQ(read->AuthorId, "someone old");
    EXPECT_EQ(read->Behind, "Castle Night");
    EXPECT_EQ(read->ChunkSaves.at(0).TileSaves.at(0).TileType, TileBlockType::RampLeft);
    EXPECT_EQ(read->SpawnPointSaves.at(0).SubPoints[3], (Grid{-1, 0}));
    EXPECT_FALSE(read->SpawnPointSaves.at(0).SubPoints[2]);
    EXPECT_EQ(read->PassingTurretSaves.at(0).Grid, (Grid{-8, 5}));
    EXPECT_EQ(read->TextBoxBlockSaves.at(0).Text, "달려!");
    EXPECT_EQ(read->NpcSaves.at(0).Data->AIType, NpcAIType::EnableJump);
    EXPECT_FALSE(FromMapFile<UserLevelMetaData>(written)) << "expected no metadata in a map";
}

// Returns a map file as another version of the game may have written it: with unknown members, and without
// many known ones.
std::string ForeignMap() {
    MapFileWriter file;
    file.Begin();
    file.Class(1, "Orvanta.Engine.UserLevelEditor.UserLevelData",
        {{"Weather", MapFileWriter::OfText}, {"Tags", MapFileWriter::OfList, "System.String"},
            {"Votes", MapFileWriter::OfList, "System.Int32"},
            {"WireSaves", MapFileWriter::OfList, "WireSave"},
            {"ClimbSaves", MapFileWriter::OfList, "ClimbSave"},
            {"BotTriggerSaves", MapFileWriter::OfList, "UserBotTriggerSave"}});
    // One value for each member, in the order above. The references point forward to lists that
    // come later, so they can't be resolved at once. The null for ClimbSaves has to become an
    // empty list, and the unknown text must be consumed, or the values after it would be misread.
    file.Text(3, "rain").Reference(11).Reference(14).Reference(4).Null().Reference(8);
    file.List(4, "WireSave", 5, 2);
    file.Array(5, "WireSave", 8).Reference(6).Reference(7).Nulls(6);  // the array is longer than the list
    file.Class(6, "Orvanta.Engine.UserLevelEditor.WireSave", {{"ID", MapFileWriter::OfInt}}).Int(11);
    // Record 7 borrows the members of record 6, so just its value follows.
    file.SameClass(7, 6).Int(12);
    file.List(8, "UserBotTriggerSave", 9, 1);
    file.Array(9, "UserBotTriggerSave", 1);  // its item follows directly, without a reference
    file.Class(
            10, "Orvanta.Engine.UserLevelEditor.UserBotTriggerSave", {{"Cooldown", MapFileWriter::OfFloat}})
        .Float(3);
    file.List(11, "System.String", 12, 1).Texts(12, 4).Text(13, "hard").Nulls(3);
    file.List(14, "System.Int32", 15, 2).Ints(15, 2).Int(5).Int(-1);
    return file.End();
}

TEST(MapFormat, ReadsMissingMembersAsZeroAndSkipsUnknownOnes) {
    const std::optional<UserLevelData> map = FromMapFile<UserLevelData>(ForeignMap());
    ASSERT_TRUE(map);
    ASSERT_EQ(map->WireSaves.size(), 2u);
    EXPECT_EQ(map->WireSaves[1].ID, 12);
    EXPECT_EQ(map->WireSaves[1].Grid, Grid());
    EXPECT_TRUE(map->ClimbSaves.empty());
    EXPECT_FALSE(map->DeadZoneOn) << "expected no dead zone, because the file doesn't have this member";
    EXPECT_EQ(map->BotTriggerSaves.at(0).Cooldown, 3);
    EXPECT_EQ(map->BotTriggerSaves.at(0).Probability, 0);
}

// Returns the message of the rejection, or "none" if reading ends without one. That includes an
// empty result, since the return value is dropped. Exceptions of other types pass through and fail
// the test.
std::string RejectionOf(std::string_view bytes) {
    try {
        FromMapFile<UserLevelData>(bytes);
    } catch (const MalformedMap& rejection) {
        return rejection.what();
    }
    return "none";
}

TEST(MapFormat, RejectsMapsThatNobodyCouldHaveBuilt) {
    // ToMapFile runs outside the try block of RejectionOf, so the map has to be written without
    // complaint and be turned down on reading.
    const auto expectRejected = [](const UserLevelData& map) {
        EXPECT_NE(RejectionOf(ToMapFile(map)), "none");
    };
    UserLevelData map;
    map.WindmillSaves.emplace_back().Angle = std::numeric_limits<float>::infinity();
    expectRejected(map);
    map = {};
    map.OneWayPlatformSaves.emplace_back().Length = 2'000'000;
    expectRejected(map);
    map = {};
    map.ConveyorBeltSaves.emplace_back().Length = 0;
    expectRejected(map);
    map = {};
    // The lowest int32_t has no positive counterpart, so negating it would overflow.
    map.ManaOrbSaves.emplace_back().Grid.Y = std::numeric_limits<int32_t>::min();
    expectRejected(map);

    MapFileWriter foreignClass;
    foreignClass.Begin();
    foreignClass.Class(1, "System.Diagnostics.Process", {});
    EXPECT_EQ(RejectionOf(foreignClass.End()), "the class 'System.Diagnostics.Process' is unknown");
}

// The references in this file of 20 KB would become millions of tiles.
TEST(MapFormat, RejectsAMapThatMultipliesItsRecords) {
    // 2,000 references to one chunk, which has 2,000 references to one tile, make 2,000 x 2,000 =
    // 4,000,000 tiles. A limit on the file size wouldn't notice, so the reader has to limit how
    // often records are used.
    constexpr int Times = 2000;
    MapFileWriter file;
    file.Begin();
    file.Class(1, "Orvanta.Engine.UserLevelEditor.UserLevelData",
        {{"ChunkSaves", MapFileWriter::OfList, "ChunkSave"}});
    file.Reference(3);
    file.List(3, "ChunkSave", 4, Times).Array(4, "ChunkSave", Times);
    for (int i = 0; i < Times; ++i) file.Reference(5);
    file.Class(
        5, "Orvanta.Engine.UserLevelEditor.ChunkSave", {{"TileSaves", MapFileWriter::OfList, "TileSave"}});
    file.Reference(6);
    file.List(6, "TileSave", 7, Times).Array(7, "TileSave", Times);
    for (int i = 0; i < Times; ++i) file.Reference(8);
    file.Class(8, "Orvanta.Engine.UserLevelEditor.TileSave", {});
    EXPECT_EQ(RejectionOf(file.End()), "the file refers to the same records too often");
}

TEST(MapFormat, SurvivesHostileBytes) {
    const auto read = [](std::span<const uint8_t> bytes) {
        const std::string_view text(reinterpret_cast<const char*>(bytes.data()), bytes.size());
        try {
            const auto map = FromMapFile<UserLevelData>(text);
            // Even an empty map counts one step, so zero or less would point to a broken or
            // overflowing count. A failure here leaves just the lambda.
            ASSERT_TRUE(!map || map->GetTotalAssetCount() > 0);
            FromMapFile<UserLevelMetaData>(text);
        } catch (const MalformedMap& rejection) {
            throw MalformedPacket(rejection.what());
        }
    };
    Fuzz({Bytes(ForeignMap()), Bytes(ToMapFile(FullMap())), Bytes(ToMapFile(FullMap().GetMetaData()))}, read);
}

TEST(UserLevelData, CountsTheStepsOfLoading) {
    UserLevelData map;
    EXPECT_EQ(map.GetTotalAssetCount(), 1);

    // There are three tiles and two wires, but the total is 4 with the spawn point, so tiles and
    // wires aren't counted one by one.
    map.ChunkSaves = {{{}, {{1, {}}, {2, {}}}}, {{}, {{2, {}}}}};
    map.WireSaves = {{0, {}}, {0, {}}};
    map.SpawnPointSaves.emplace_back();
    EXPECT_EQ(map.GetTotalAssetCount(), 1 + 2 + 1);

    map = {};
    map.ProjectileShooterSaves = std::vector<UserProjectileShooterSave>(2);
    // Two shooters with the same projectile cost 1 for their kind and 5 for the projectile, on top
    // of the 1 of an empty map. A second ProjectileID below adds another 5, and the turret adds 1
    // + 4, which gives 17.
    EXPECT_EQ(map.GetTotalAssetCount(), 1 + 1 + 5);
    map.ProjectileShooterSaves[0].ProjectileID = 3;
    map.PassingTurretSaves.emplace_back();
    EXPECT_EQ(map.GetTotalAssetCount(), 1 + 1 + 10 + 1 + 4);
}

// If ForEachKind left out a list, its objects would be saved but never built.
TEST(UserLevelData, KnowsTheKindOfEachListOfObjects) {
    // Lists are recognised by their address, so the callback takes them by reference and the map
    // has to stay in place.
    const UserLevelData map = FullMap();
    std::set<InteractionType> kinds;
    std::set<const void*> lists;
    ForEachKind(map, [&](InteractionType kind, const auto& saves) {
        EXPECT_TRUE(kinds.insert(kind).second) << EnumName(kind) << " should belong to one list only";
        lists.insert(&saves);
    });
    constexpr std::string_view notObjects[] = {"ChunkSaves", "WireSaves", "ClimbSaves", "DecorationSaves"};
    for (const auto& list : MapRecords::ClassOf<UserLevelData>().Members) {
        const bool isOfObjects =
            list.Name.ends_with("Saves") && std::ranges::find(notObjects, list.Name) == std::end(notObjects);
        // This fails for a list of objects that ForEachKind leaves out, and also for a list that
        // it shouldn't visit.
        EXPECT_EQ(lists.contains(reinterpret_cast<const char*>(&map) + list.Offset), isOfObjects)
            << list.Name;
    }
}

TEST(UserLevelData, ReturnsItsMetaData) {
    const UserLevelMetaData metaData = FullMap().GetMetaData();
    EXPECT_EQ(metaData.Name, "Harbour");
    EXPECT_EQ(metaData.ThemeID, 2);
    EXPECT_EQ(metaData.ModeType, ModeType::TimeAttack);
    // FullMap sets an author, so this shows that GetMetaData drops it.
    EXPECT_EQ(metaData.AuthorId, "") << "expected no author";
    EXPECT_TRUE(metaData.IsOfficial());
}

TEST(UserBotTriggerSave, NamesItsTag) {
    UserBotTriggerSave trigger;
    trigger.BotTriggerType = BotTriggerType::Jump;
    EXPECT_EQ(trigger.GetTagName(), "BotTriggerJump");
}

}  // namespace
}  // namespace Orvanta
