/*
 * Feeds damaged maps to the steps by which the editor opens one: parsing, loading, checking theme
 * and mode, and showing the result on a stage. FindProblem runs these steps and turns an exception
 * into its text, so a test can tell an opened map from a rejected one. One test makes chosen
 * mistakes in a valid map, the other changes random bytes of its file.
 */
#include <gtest/gtest.h>

#include <random>

#include "core/Clock.h"
#include "core/Files.h"
#include "data/DataManager.h"
#include "level/editor/EditedMapFile.h"
#include "level/editor/EditorStage.h"
#include "level/format/MapFormat.h"
#include "loop/Frame.h"
#include "objects/GameObject.h"

namespace Orvanta {
namespace {

class HostileMap : public testing::Test {
protected:
    HostileMap() {
        Time().Drive({});
        DataManager::Load();
    }

    // Returns why the editor can't open the map; empty if it can.
    static std::string FindProblem(const std::string& bytes) try {
        const std::optional<UserLevelData> level = FromMapFile<UserLevelData>(bytes);
        if (!level) return "no map";
        EditedMap map = LoadLevelFromData(*level);
        RequireValidThemeAndMode(map);
        EditorStage& stage = GameObject::Create("Stage").Add<EditorStage>();
        stage.Update(map);
        stage.Object().Destroy();
        RunFrame(1. / 60);
        return "";
    } catch (const std::exception& error) {
        return error.what();
    }

    // The scope refers to the instance and so must be declared after it. Both exist before the
    // constructor's body runs, which needs them for the clock and the data.
    GameInstance instance;
    const GameInstance::Scope scope{instance};
    const std::string file = ReadFile(FolderNearProgram("official-maps") + "/Clockwork.lm");
};

// If the editor opened only a part of a map, the next save would overwrite the rest.
TEST_F(HostileMap, IsOpenedWholeOrRejectedWithAReason) {
    // Each reason is only a part of the expected message. An empty one means that the map must
    // open.
    const struct {
        const char* expectedProblem;
        void (*damage)(UserLevelData& map);
    } cases[] = {
        {"there is no theme 99", [](UserLevelData& map) { map.ThemeID = 99; }},
        {"there is no mode 5", [](UserLevelData& map) { map.ModeType = ModeType::All; }},
        {"has no style 999", [](UserLevelData& map) { map.ChunkSaves[0].TileSaves[0].ID = 999; }},
        {"has no style -1", [](UserLevelData& map) { map.ChunkSaves[0].TileSaves[0].ID = -1; }},
        {"two things stand on the cell",
            [](UserLevelData& map) { map.SuperCoinSaves.push_back(map.SuperCoinSaves[0]); }},
        {"invalid size or position",
            [](UserLevelData& map) {
                map.SuperCoinSaves[0].Grid = {2000000000, 0};
            }},
        // A map with these mistakes can still be opened.
        {"",
            [](UserLevelData& map) {
                map.TeleportAreaConnections.push_back({{1, 1}, {9, 9}});
            }},
        {"", [](UserLevelData& map) { map.RailConnections.push_back({map.SuperCoinSaves[0].Grid}); }},
        {"", [](UserLevelData& map) { map.DecorationSaves[0].ID = 7777; }},
        {"", [](UserLevelData& map) { map.NpcSaves.emplace_back().Data = {.NpcId = "dragon"}; }},
        {"", [](UserLevelData& map) { map.NpcSaves.emplace_back(); }},
        {"", [](UserLevelData& map) { map.ProjectileShooterSaves.emplace_back().ProjectileID = 4711; }},
    };
    for (const auto& c : cases) {
        UserLevelData map = *FromMapFile<UserLevelData>(file);
        c.damage(map);
        const std::string problem = FindProblem(ToMapFile(map));
        EXPECT_NE(problem.find(c.expectedProblem), problem.npos) << problem;
        // An empty text is found in any message, so this second check is what makes the last six
        // cases fail if their map is rejected.
        EXPECT_EQ(problem.empty(), *c.expectedProblem == 0) << problem;
    }
}

TEST_F(HostileMap, CannotCrashTheEditorWithDamagedBytes) {
    // The fixed seed repeats the same damage in each run.
    std::mt19937 random(1);
    int opened = 0, rejected = 0;
    for (int round = 0; round < 200; ++round) {
        std::string damaged = file;
        for (int byte = 0; byte < 3; ++byte) damaged[random() % damaged.size()] = char(random());
        // Every tenth round, 20 of the 200, also cuts off the end of the file, possibly down to
        // nothing.
        if (round % 10 == 0) damaged.resize(random() % damaged.size());
        ++(FindProblem(damaged).empty() ? opened : rejected);
    }
    // Both outcomes must occur, or the damage would test only the parser or only the later steps.
    EXPECT_GT(opened, 0);
    EXPECT_GT(rejected, 0);
}

}  // namespace
}  // namespace Orvanta
