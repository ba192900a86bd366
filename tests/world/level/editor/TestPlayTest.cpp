/*
 * Plays small edited maps in a simulated game and checks how a test run begins, restarts and ends.
 * The Editor fixture enters a room, switches to the editor scene and prepares a map, which a test
 * may alter before it passes it to TestPlay::Begin. The tests then advance the game with RunUntil
 * or RunFrames and look at its state between frames. A restart is recognised by the local player
 * having a different runner object than before.
 */
#include "level/editor/TestPlay.h"

#include <gtest/gtest.h>

#include "agents/npcs/PatrolNpc.h"
#include "data/DataManager.h"
#include "interfaces/Sounds.h"
#include "level/editor/BlockPlacement.h"
#include "level/editor/EditedMapFile.h"
#include "level/editor/ObjectPlacement.h"
#include "level/objects/vanishing/VanishingObject.h"
#include "match/launch/GameLauncher.h"
#include "match/players/AgentManager.h"
#include "match/players/PlayerManager.h"
#include "objects/GameObject.h"
#include "objects/Scenes.h"
#include "scenes/GameSceneManager.h"
#include "simulation/hero/OVHeroController.h"
#include "support/TestGames.h"

namespace Orvanta {
namespace {

// A game in the scene of the level editor, and a map with ground to run on.
class Editor : public TestGame {
public:
    Editor() {
        On([this] {
            // The task is kept in a member because it is still polled after this lambda has
            // returned.
            _entry = GameLauncher::Instance().OnEnterRoom(
                {.RoomName = "Editor", .MapName = "New", .MatchType = MatchType::HostJoin},
                SessionMode::Single);
        });
        EXPECT_TRUE(RunUntil([this] { return _entry.Done(); }, 5));
        On([] { GameSceneManager::SetGameScene(SceneType::LEVEL_EDITOR); });
        EXPECT_TRUE(RunUntil([] { return GameSceneManager::IsEditorScene(); }, 5));
        On([this] {
            EditedMap map;
            // Stays alive until the lambda ends, so the setup and all placements below happen
            // within this one step.
            const EditedMap::UndoStep undoStep(map);
            MapSetup setup;
            setup.ThemeID = 1;
            map.SetSetup(setup);
            // The ground lies below y = 0, so the objects placed at y = 0 stand on it. Tests reach
            // an object by adding half a cell: the thorns at {12, 0} are touched at {12.5, 0.5}.
            ConfirmBlockPlacement(map, TileType::Block, {-10, -1}, {30, -3});
            ConfirmInteractionPlacement(map, UserSpawnPointSave{}, {0, 0});
            ConfirmInteractionPlacement(map, UserSuperCoinSave{}, {7, 0});
            ConfirmInteractionPlacement(map, UserDeathBlockSave{}, {12, 0});
            Map = GetUserLevelDataSaved(map);
        });
    }

    // The result can be null while the player has no runner, so waiting code checks it before
    // reading Controllable. The local player is not checked, so a room must have been entered
    // first.
    static OVHeroController* Runner() { return AgentManager::Get(PlayerManager::Local()->GetPlayerRef()); }

    UserLevelData Map;

private:
    Task<bool> _entry;
};

TEST(TestPlay, EndsWithoutLeavingAnythingBehind) {
    Editor editor;
    // Repeating the whole run shows whether something left over from one run disturbs the next.
    for (int time = 0; time < 3; ++time) {
        editor.On([&] { TestPlay::Begin(editor.Map); });
        ASSERT_TRUE(editor.RunUntil([] { return Editor::Runner() && Editor::Runner()->Controllable; }, 2));
        const Ref<OVHeroController> first = editor.On([] { return Ref(Editor::Runner()); });
        editor.On([&] { first->Object().SetPosition({12.5f, 0.5f}); });
        // The null check is needed because a missing runner would also differ from the first one
        // and end the wait too early.
        const auto hasRespawned = [&] { return Editor::Runner() && Editor::Runner() != first.Get(); };
        ASSERT_TRUE(editor.RunUntil(hasRespawned, 3)) << "expected a new runner after a death in the thorns";
        // The spawn point is at x = 0 and the thorns are at 12, so a value below 5 means the
        // runner came back at the start.
        EXPECT_LT(editor.On([] { return Editor::Runner()->Object().Position().x; }), 5);
        editor.On([] { TestPlay::End(); });
        editor.RunFrames(5);
        EXPECT_TRUE(editor.On([] { return AgentManager::AllAgents().empty() && !TestPlay::IsRunning(); }));
    }
}

TEST(TestPlay, GoesOnWhenACreatureDies) {
    Editor editor;
    editor.Map.NpcSaves.emplace_back().Data = {.NpcId = "walker"};
    editor.Map.NpcSaves.back().Grid = {10, 0};
    editor.On([&] { TestPlay::Begin(editor.Map); });
    ASSERT_TRUE(editor.RunUntil([] { return Editor::Runner() && Editor::Runner()->Controllable; }, 2));
    const Ref<OVHeroController> runner = editor.On([] { return Ref(Editor::Runner()); });
    const auto findCreatures = [] { return LoadedScenes().GetAll<PatrolNpc>(); };
    // Makes sure the creature existed, as the wait below also accepts an empty list and would
    // otherwise pass without any death.
    ASSERT_EQ(editor.On(findCreatures).size(), 1u);
    EXPECT_TRUE(editor.RunUntil([&] { return findCreatures().empty() || findCreatures()[0]->IsDead(); }, 5))
        << "expected the creature to die in the thorns";
    // Leaves time for a wrongly triggered restart, which would replace the runner and fail the
    // comparison below.
    editor.RunFrames(60);
    EXPECT_EQ(editor.On([] { return Editor::Runner(); }), runner.Get());
}

TEST(TestPlay, RestoresTheCoinsAfterADeath) {
    Editor editor;
    editor.On([&] { TestPlay::Begin(editor.Map); });
    ASSERT_TRUE(editor.RunUntil([] { return Editor::Runner() && Editor::Runner()->Controllable; }, 2));
    // Using at() makes the test fail with an exception if the map has no such object, instead of
    // reading past the end.
    const auto isGone = [] { return LoadedScenes().GetAll<VanishingObject>().at(0)->IsGone(); };
    editor.On([] { Editor::Runner()->Object().SetPosition({7.5f, 0.5f}); });
    ASSERT_TRUE(editor.RunUntil(isGone, 2));
    editor.On([] { Editor::Runner()->Object().SetPosition({12.5f, 0.5f}); });
    EXPECT_TRUE(editor.RunUntil([&] { return !isGone(); }, 2));
}

TEST(TestPlay, RestartsAtTheGoal) {
    // Counts goal and death sounds, adding each comparison as 0 or 1. It is declared before the
    // editor, so it outlives the game that it is plugged into.
    struct SoundRecorder : SoundInterface {
        int Play(SoundId sound, SameClipPlayType) override {
            Goals += sound.Name == SoundName::Goal;
            Deaths += sound.Name == SoundName::Death;
            return -1;
        }
        int Goals = 0, Deaths = 0;
    } recorded;
    Editor editor;
    editor.On([&] { Sounds.Plug(recorded); });
    editor.Map.GoalAreaSaves.emplace_back().Grid = {25, 0};
    editor.On([&] { TestPlay::Begin(editor.Map); });
    // The second round starts with the runner that the first goal produced, so it also shows that
    // a restarted run can reach the goal again.
    for (int time = 0; time < 2; ++time) {
        ASSERT_TRUE(editor.RunUntil([] { return Editor::Runner() && Editor::Runner()->Controllable; }, 2));
        editor.RunFrames(70);
        const Ref<OVHeroController> runner = editor.On([] { return Ref(Editor::Runner()); });
        editor.On([&] { runner->Object().SetPosition({25.5f, 4}); });
        const auto hasRespawned = [&] { return Editor::Runner() && Editor::Runner() != runner.Get(); };
        ASSERT_TRUE(editor.RunUntil(hasRespawned, 2)) << time;
        // The height is read back right after the move, so it is 3 and the runner must be below 1
        // after 60 frames. A runner that is no longer simulated would stay in the air.
        const float startHeight = editor.On([] {
            Editor::Runner()->Object().SetPosition({5, 3});
            return Editor::Runner()->Object().Position().y;
        });
        editor.RunFrames(60);
        EXPECT_LT(editor.On([] { return Editor::Runner()->Object().Position().y; }), startHeight - 2)
            << "expected the new runner to fall";
    }
    EXPECT_EQ(recorded.Goals, 2);
    EXPECT_EQ(recorded.Deaths, 0);
}

TEST(TestPlay, LeavesTheEditorUnchangedIfTheLevelCantBeBuilt) {
    Editor editor;
    const auto countScenes = [] { return LoadedScenes().Loaded().size(); };
    const size_t sceneCount = editor.On(countScenes);
    UserLevelData broken = editor.Map;
    // Only the copy gets the unknown tile, so editor.Map can still be used for the working run
    // below.
    broken.ChunkSaves[0].TileSaves[0].ID = 999;
    editor.On([&] { EXPECT_THROW(TestPlay::Begin(broken), std::exception); });
    EXPECT_EQ(editor.On(countScenes), sceneCount);
    EXPECT_FALSE(editor.On(&TestPlay::IsRunning));
    editor.On([&] { TestPlay::Begin(editor.Map); });
    EXPECT_TRUE(editor.RunUntil([] { return bool(Editor::Runner()); }, 2))
        << "expected the next test run to work";
}

TEST(TestPlay, AddsBotsInModesWithOpponents) {
    Editor editor;
    const auto countRunners = [] { return AgentManager::AllAgents().size(); };
    editor.Map.ModeType = ModeType::Main;
    editor.On([&] { TestPlay::Begin(editor.Map); });
    // Four runners are the local player's and those of the three bots named below.
    EXPECT_TRUE(editor.RunUntil([&] { return countRunners() == 4; }, 3));
    std::set<std::string> names;
    editor.On([&] {
        for (const Participant* one : PlayerManager::ActivePlayers())
            if (one->IsBot()) names.insert(NetworkText<32>(one->PlayerName));
    });
    EXPECT_EQ(names, (std::set<std::string>{"Eas_T", "Nor_T", "Har_T"}));
    editor.On([] { UserLevelEditorEvent::Trigger(UserLevelEditorEvent::E::Respawn); });
    editor.RunFrames(60);
    // Would be higher if the respawn added new runners without removing the old ones, and lower if
    // some did not return.
    EXPECT_EQ(editor.On(countRunners), 4u) << "expected the same countRunners, and none twice";
    editor.On([] { TestPlay::End(); });
    editor.RunFrames(5);
    EXPECT_EQ(editor.On(countRunners), 0u);
    // The bots must also leave the list of players, not just lose their runners, so that one
    // participant remains.
    EXPECT_EQ(editor.On([] { return PlayerManager::ActivePlayers().size(); }), 1u);
}

}  // namespace
}  // namespace Orvanta
