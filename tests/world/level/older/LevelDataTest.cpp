/*
 * Loads a level and a brush in the older JSON format and checks their values, counts and lookups.
 * The level is read from a file on disk, then its objects are taken out, cleared and added again.
 * Both tests first open a scope on a GameInstance for the calls that follow.
 */
#include "level/older/LevelData.h"

#include <gtest/gtest.h>

#include "assets/Assets.h"
#include "core/Files.h"
#include "core/GameInstance.h"
#include "level/older/Brushes.h"
#include "support/FreshFolder.h"

namespace Orvanta::Older {
namespace {

// The two springs have the same reference and count once in the total below, as do the barriers
// and their lines. The two projectiles cost 5 each, which brings it to 17.
constexpr const char* Level = R"({
    "themeID": 1, "modeType": "CrownChaser",
    "tileChunkSaves": [{ "chunkGrid": [0, 0], "tileBlockSaves": [{ "type": "RampLeft", "grid": [3, 0] }] }],
    "jumpSaves": [
        { "grid": [1, 1], "direction": "Right", "reference": "templates/level/jump_spring" },
        { "grid": [4, 1], "direction": "Left", "reference": "templates/level/jump_spring" }],
    "interactionSaveData": {
        "interactionSaves": [
            { "type": "Button", "grid": [2, 0], "reference": "templates/level/spawned/button_trigger", "groupID": 3 },
            { "type": "GoalArea", "grid": [9, 0], "reference": "templates/level/goal_area" }],
        "wirePointSaves": [{ "direction": "Right", "reference": "templates/level/spawned/wire_point" }],
        "pathBlockerSaves": [
            { "reference": "templates/level/path_blocker", "lineReference": "templates/level/path_blocker_line",
              "connectionInfos": [{ "groupID": 7 }] },
            { "reference": "templates/level/path_blocker", "lineReference": "templates/level/path_blocker_line" }],
        "usedProjectileIDs": { "1": 1, "4": 1 } } })";

TEST(OlderLevels, CanBeReadAndCountTheirObjects) {
    GameInstance instance;
    const GameInstance::Scope scope(instance);
    const std::string file = PathBelow(FreshFolder(), "castle.level.json");
    ReplaceFile(file, Level);
    LevelData level = LevelData::FromFile({"levels/castle", file, ReadFile(file)});
    EXPECT_EQ(level.ModeType, ModeType::CrownChaser);
    EXPECT_TRUE(level.DeadZoneOn);
    EXPECT_EQ(level.JumpSaves[0].Direction, JumpDirection::Right);
    EXPECT_EQ(level.TileChunkSaves[0].TileBlockSaves[0].Type, TileBlockType::RampLeft);

    InteractionSaveData& objects = level.InteractionSaveData;
    // The list holds pointers to a base type, and the "type" in the file picks the class. The cast
    // gives null if it picked another.
    const auto button = std::dynamic_pointer_cast<ButtonSave>(objects.InteractionSaves[0]);
    ASSERT_TRUE(button);
    EXPECT_EQ(button->GroupID, 3);
    // The file gives no duration, so this is the default, as with DeadZoneOn above.
    EXPECT_EQ(button->Duration, 2);
    EXPECT_TRUE(objects.PathBlockerSaves[0]->HasGroupID(7));
    EXPECT_FALSE(objects.PathBlockerSaves[1]->HasGroupID(7));

    // A chunk and a spring; a button, a goal, a wire point, a barrier and its line, and two kinds of
    // projectile.
    EXPECT_EQ(level.GetTotalAssetCount(), 1 + 1 + 5 + 2 * 5);
    // This copy of the list keeps the objects through Clear, so that Add can sort them back into
    // their lists.
    const Saves<InteractionSave> all = objects.GetSaveDatas();
    EXPECT_EQ(all.size(), 5u);
    objects.Clear();
    EXPECT_EQ(objects.GetCount(), 0);
    for (const auto& save : all) objects.Add(save);
    objects.Add(nullptr);
    // The file had two entries here and the null makes a third, but GetCount stays at five, so an
    // empty entry takes a slot without being counted.
    EXPECT_EQ(objects.InteractionSaves.size(), 3u);
    EXPECT_EQ(objects.WirePointSaves.size(), 1u);
    EXPECT_EQ(objects.GetCount(), 5);
}

TEST(OlderLevels, HaveBrushesThatChooseStylesByNeighbours) {
    GameInstance instance;
    const GameInstance::Scope scope(instance);
    const JumpBrush brush = JumpBrush::FromFile({"ice", "ice.jump_brush.json", R"({ "name": "Ice",
        "leftJumpsByPatterns": [{ "pattern": [] }, { "pattern": ["N"], "jumps": ["templates/level/jump_spring"] }] })"});
    using enum JumpPattern;
    EXPECT_EQ(brush.GetMatchedStyle(JumpDirection::Left, N)->Jumps.size(), 1u);
    // S has no entry of its own, so GetMatchedStyle falls back to the one with the empty pattern,
    // which has no jumps. GetStyle below wants an exact match and finds nothing.
    EXPECT_TRUE(brush.GetMatchedStyle(JumpDirection::Left, S)->Jumps.empty());
    EXPECT_FALSE(brush.GetStyle(JumpDirection::Left, S));
    EXPECT_FALSE(brush.GetMatchedStyle(JumpDirection::Right, N))
        << "expected no style, because the brush has none for jumps to the right";
}

}  // namespace
}  // namespace Orvanta::Older
