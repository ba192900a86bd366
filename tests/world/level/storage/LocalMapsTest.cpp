/*
 * Checks where MapUtils puts map files on disk, which names it accepts, and how it loads, copies
 * and moves them, and also the digest that Md5Base64 returns. The tests that use files share a
 * fixture whose base class sets a fresh data folder, so expected paths start at DataFolder().
 * Loading, copying and moving return tasks; Outcome() runs frames until such a task is done and
 * turns it into "done" or its error text.
 */
#include <filesystem>

#include "core/Checksum.h"
#include "level/format/MapFormat.h"
#include "level/storage/MapUtils.h"
#include "match/GameModeManager.h"
#include "world/level/storage/MapFilesTest.h"

namespace Orvanta {
namespace {

class LocalMaps : public MapFilesTest {};

TEST_F(LocalMaps, AreStoredInAFolderOfTheirCreator) {
    const std::string maps = DataFolder() + "/maps";
    EXPECT_EQ(MapUtils::MapLocalPath("u1"), maps + "/u1");
    EXPECT_TRUE(std::filesystem::is_directory(maps));
    // A path without a map name creates the maps folder but not the folder of the creator. This
    // check must stay before the next call, which does create it.
    EXPECT_FALSE(std::filesystem::exists(maps + "/u1"));

    EXPECT_EQ(MapUtils::MapLocalPath("u1", "Two Towers"), maps + "/u1/Two Towers");
    EXPECT_TRUE(std::filesystem::is_directory(maps + "/u1"));
}

// Other players choose the names of maps.
TEST_F(LocalMaps, CannotBeOutsideOfThatFolder) {
    // The length 3 keeps the null character inside the last name. Without it the string would end
    // there and be just "a".
    const std::string names[] = {"..", ".", "", "../../.bashrc", "a/b", "a\\b", std::string("a\0b", 3)};
    for (const std::string& name : names) {
        EXPECT_THROW(MapUtils::MapLocalPath("u1", name), std::invalid_argument) << name;
        EXPECT_THROW(MapUtils::MapLocalPath(name, "Two Towers"), std::invalid_argument) << name;
        EXPECT_THROW(MapUtils::MapRemotePath(name, "Two Towers", false), std::invalid_argument) << name;
        EXPECT_THROW(MapUtils::MapRemotePath("u1", name, true), std::invalid_argument) << name;
    }
}

TEST(MapNames, AreShortAndPlain) {
    // Two characters are too few, 3 and 20 are fine, and 21 are too many. Sanitizing doesn't
    // shorten a long name. Validity is judged on the name as given, so " abc" is invalid although
    // "abc" remains of it.
    const struct {
        std::string name, sanitized;
        bool valid;
    } cases[] = {
        {"ab", "ab", false},
        {"abc", "abc", true},
        {"Two Towers 1.5", "Two Towers 1.5", true},
        {"abcdefghij0123456789", "abcdefghij0123456789", true},
        {"abcdefghij0123456789x", "abcdefghij0123456789x", false},
        {" abc", "abc", false},
        {"..abc", ".abc", false},
        {"#1 run_2", "1 run2", false},
        {"Straße", "Strae", false},
        {"달려", "", false},
    };
    for (const auto& c : cases) {
        EXPECT_EQ(MapUtils::SanitizeMapName(c.name), c.sanitized) << c.name;
        EXPECT_EQ(MapUtils::IsValidName(c.name), c.valid) << c.name;
    }
}

TEST_F(LocalMaps, SetTheModeOfTheMatchWhenTheyAreLoaded) {
    UserLevelData map;
    map.Name = "Harbour";
    map.ModeType = Orvanta::ModeType::TimeAttack;
    const std::string path = MapUtils::MapLocalPath("u1", "Harbour");
    ReplaceFile(path + ".lm", ToMapFile(map));
    ReplaceFile(path + ".lmmeta", ToMapFile(map.GetMetaData()));
    ReplaceFile(path + ".png", "a picture");

    EXPECT_EQ(Outcome(MapUtils::LoadLocalMapFile(path + ".lmmeta")), "Failed to load map data");
    EXPECT_EQ(Outcome(MapUtils::LoadLocalMapFile(path + ".none")), "Failed to load map data");
    EXPECT_EQ(Outcome(MapUtils::LoadLocalMapFile(path + ".png")), "this is no map file");
    // The three failed loads must leave the mode alone, so this is checked before the load that
    // succeeds and changes it.
    EXPECT_EQ(Orvanta::GameModeManager::Instance().ModeType(), Orvanta::ModeType::Main);

    EXPECT_EQ(MapUtils::LoadLocalMapFile(path + ".lm").Result().Name, "Harbour");
    EXPECT_EQ(Orvanta::GameModeManager::Instance().ModeType(), Orvanta::ModeType::TimeAttack);
}

TEST_F(LocalMaps, AreCopiedAndMoved) {
    const std::string from = MapUtils::MapLocalPath("u1", "Harbour");
    const std::string to = DataFolder() + "/maps/u2/Port";
    ReplaceFile(from + ".png", "a picture");
    ReplaceFile(to + ".png", "an older picture");

    const Task<std::string> copy = MapUtils::CopyMap(from, to, "png");
    EXPECT_EQ(Outcome(copy), "done");
    EXPECT_EQ(copy.Result(), to + ".png");
    EXPECT_EQ(ReadFile(to + ".png"), "a picture");

    EXPECT_EQ(Outcome(MapUtils::MoveMap(from + ".png", to, "")), "done");
    EXPECT_EQ(ReadFile(to), "a picture") << "expected no dot without an extension";
    EXPECT_FALSE(FileExists(from + ".png"));
    // The source was moved away two steps earlier, so this move fails. It must not have removed
    // the existing target by then.
    EXPECT_NE(Outcome(MapUtils::MoveMap(from, to, "png")), "done");
    EXPECT_TRUE(FileExists(to + ".png")) << "expected the old copy after a failed move";
}

TEST(MapChecksum, IsMd5InBase64) {
    EXPECT_EQ(Md5Base64(""), "1B2M2Y8AsgTpgAmY7PhCfg==");
    EXPECT_EQ(Md5Base64("abc"), "kAFQmDzST7DWlj99KOF/cg==");
}

}  // namespace
}  // namespace Orvanta
