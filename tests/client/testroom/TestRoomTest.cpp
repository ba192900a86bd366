/*
 * Runs a whole client that stays in the test room and changes the room through `TestRoomData`, as
 * its controls would. Code that touches the game is passed to `Player.On`, and frames are run
 * between the steps so that changes can take effect. Each test first waits for the room and a
 * runner. Many checks simply require that no error was logged in the meantime, while others count
 * agents, items, coins or cells.
 */
#include "testroom/TestRoom.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "assets/Assets.h"
#include "client/race/RacingPlayer.h"
#include "core/Files.h"
#include "core/Log.h"
#include "core/Text.h"
#include "data/heroes/HeroData.h"
#include "data/items/ItemData.h"
#include "data/maps/EditorInfoData.h"
#include "level/objects/vanishing/VanishingObject.h"
#include "level/spawner/LevelSpawner.h"
#include "match/GameManager.h"
#include "network/NetworkRunner.h"
#include "objects/templates/Template.h"
#include "presentation/popups/AnnouncementUI.h"
#include "scenes/GameSceneManager.h"
#include "testroom/TestRoomData.h"

namespace Orvanta {
namespace {

struct TestRoomClient {
    RacingPlayer Player{StayInTestRoom};
    std::string Problems;
    // Declared last, so it is destroyed first and its callback never writes to a destroyed
    // `Problems`. The callback holds `this`, so the client has to stay where it was created.
    const LogRedirection Capture{[this](LogLevel level, std::string_view text) {
        if (level == LogLevel::Error) Problems += Format("{0}\n", text);
    }};

    static TestRoomData& Room() { return TestRoomData::Instance(); }
    // Null while there is no local participant, for example before the room has started. Tests
    // check the result before they use it.
    static OVHeroController* Runner() {
        const Participant* player = PlayerManager::Local();
        return player ? AgentManager::Get(player->GetPlayerRef()) : nullptr;
    }
    // The scene alone isn't enough, since the tests need a runner. This can succeed at once if the
    // previous room is still open, so tests that change the map run some frames before they call
    // it.
    bool WaitsForTestRoom() {
        return Player.RunUntil(
            [] { return GameSceneManager::CurrentSceneType() == SceneType::TEST_ROOM && Runner(); });
    }
    // The frames after the action give the game time to carry it out before a test looks at the
    // result.
    template <class Action>
    void RunAndWait(const Action& action, int frames = 20) {
        Player.On(action);
        Player.RunFrames(frames);
    }
};

TEST(TestRoom, CanUseAllRunnersAndItems) {
    TestRoomClient client;
    ASSERT_TRUE(client.WaitsForTestRoom());
    client.RunAndWait([] { TestRoomClient::Room().Level = 15; });  // the highest level that the slider allows
    // The heroes are copied into a vector, because the loop body runs outside of the `On` call
    // that reads them.
    for (const HeroData& hero : client.Player.On(
             [] { return std::vector(DataManager::AllHeroes().begin(), DataManager::AllHeroes().end()); })) {
        client.RunAndWait([&] { TestRoomClient::Room().ChangeHero(hero.ID); });
        client.RunAndWait([&] { TestRoomClient::Room().SpawnDummyHero(hero.ID); });
        client.Player.On([&] {
            ASSERT_TRUE(TestRoomClient::Runner()) << hero.FullName();
            EXPECT_EQ(TestRoomClient::Runner()->DataID, hero.ID);
            EXPECT_EQ(TestRoomClient::Runner()->Level, 15);
        });
    }
    // More than two means the player's own runner and at least two dummies, so new dummies haven't
    // replaced the earlier ones.
    EXPECT_GT(client.Player.On([] { return AgentManager::AllAgents().size(); }), 2u);
    client.RunAndWait([] { TestRoomData::DespawnAllDummyHero(); });
    EXPECT_EQ(client.Player.On([] { return AgentManager::AllAgents().size(); }), 1u);

    client.RunAndWait([] {
        // A short interval, so that each item is used during the few frames it gets below.
        TestRoomClient::Room().RepeatInterval = 0.1f;
        TestRoomClient::Room().ChangeUsingItemState(true);
    });
    for (const int id : client.Player.On([] {
             std::vector<int> ids;
             for (const auto& [id, item] : DataManager::Items) ids.push_back(id);
             return ids;
         })) {
        // Only a few frames, because the check that follows needs to find the new item in the
        // first slot. The 30 frames after the check leave time for using it.
        client.RunAndWait([id] { TestRoomClient::Room().GetItem(id); }, 5);
        client.Player.On([id] {
            ASSERT_TRUE(TestRoomClient::Runner());
            EXPECT_EQ(TestRoomClient::Runner()->ItemSlots[0].ItemId, id);
        });
        client.Player.RunFrames(30);
    }
    client.RunAndWait([] { TestRoomClient::Room().ChangeUsingItemState(false); });
    EXPECT_EQ(client.Problems, "");
}

TEST(TestRoom, CanPlaceAllObjectsAndEffects) {
    TestRoomClient client;
    ASSERT_TRUE(client.WaitsForTestRoom());
    client.RunAndWait([] { TestRoomClient::Room().Level = 15; });
    client.Player.On([] {
        using enum InteractionType;
        for (const auto& [kind, info] : DataManager::InteractionInfoData) {
            const bool isOfRoute =
                kind == SpawnPoint || kind == CheckPoint || kind == BotTrigger || kind == InstantBoost;
            // Objects that belong to a route are left out. An NPC needs the name of its kind as
            // well, so the two NPCs are placed separately.
            if (!isOfRoute && kind != Npc) TestRoomData::PlaceObject(kind);
        }
        TestRoomData::PlaceObject(Npc, "walker");
        TestRoomData::PlaceObject(Npc, "hopper");
        for (const std::string& key : Assets().Keys<Template>("templates/level/spawned"))
            TestRoomData::PlaceTemplate(key);
        for (const std::string& path : TestRoomData::Effects()) TestRoomClient::Room().ShowEffect(path);
    });
    // Errors can also come from the objects' updates, not just from placing them, so everything
    // runs for a while before the check.
    client.Player.RunFrames(60);
    EXPECT_EQ(client.Problems, "");
}

// Other matches than stages have no super coins.
TEST(TestRoom, HasSuperCoins) {
    TestRoomClient client;
    ASSERT_TRUE(client.WaitsForTestRoom());
    const auto countCoins = [] {
        return std::ranges::count(
            LoadedScenes().GetAll<VanishingObject>(), "SuperCoin", &VanishingObject::ClassName);
    };
    // This map has coins of its own. The test compares with their number, so it doesn't depend on
    // how many there are.
    client.RunAndWait([] { TestRoomClient::Room().ChangeMap("maps/first_jumps"); });
    ASSERT_TRUE(client.WaitsForTestRoom());
    const auto coinsOfMap = client.Player.On(countCoins);
    EXPECT_GT(coinsOfMap, 0);
    client.RunAndWait([] { TestRoomData::PlaceObject(InteractionType::SuperCoin); });
    EXPECT_EQ(client.Player.On(countCoins), coinsOfMap + 1);
}

// The markers around the runner stay for a moment after the runner is gone.
TEST(TestRoom, CanBeLeftWithAllItsMarkers) {
    TestRoomClient client;
    ASSERT_TRUE(client.WaitsForTestRoom());
    client.RunAndWait([] {
        TestRoomData& room = TestRoomClient::Room();
        room.ShowCheckpointMarkers = room.ShowWireBoostRange = room.ShowRunnerMarkers = true;
    });
    // More frames than usual, so that the markers are also updated while the runner is already
    // gone.
    client.RunAndWait([] { GameManager::Restart(GameManager::ShutdownReason_ReturnToLobby); }, 60);
    EXPECT_EQ(client.Problems, "");
}

// A designer edits the drawing of a map while the test room shows it.
TEST(TestRoom, ReloadsItsMapWhenTheFileChanges) {
    TestRoomClient client;
    ASSERT_TRUE(client.WaitsForTestRoom());
    const std::string content = FreshFolder(), file = content + "/maps/draft.txt";
    // Builds a map whose fifth line holds the start, the given cells and the goal, above a floor
    // of 60 cells. Five cells in between put the goal 6 cells to the right of the start.
    const auto mapWithCellsBeforeGoal = [](const std::string& cells) {
        return "mode: Goal\nG: GoalArea\nmap:\n" + std::string(20, ' ') + "\n     S" + cells + "G    \n" +
               std::string(60, '#') + "\n";
    };
    // Walks to the right from the start until a cell has an interaction. The limit of 50 makes the
    // test fail instead of looping forever if there is no goal.
    const auto countCellsToGoal = [] {
        const LevelSpawner* level = LoadedScenes().Get<LevelSpawner>();
        int cells = 0;
        const Vector3 start = level->StartingPoint()->Position();
        while (cells < 50 &&
               !level->GetInteraction({int(std::floor(start.x)) + cells, int(std::floor(start.y))}))
            ++cells;
        return cells;
    };
    ReplaceFile(file, mapWithCellsBeforeGoal("     "));
    // The file already exists when its folder is added, and the folder is added before the room
    // asks for the map.
    client.RunAndWait([&] {
        Assets().AddFolder(content);
        TestRoomClient::Room().ChangeMap("maps/draft");
    });
    ASSERT_TRUE(client.WaitsForTestRoom());
    EXPECT_EQ(client.Player.On(countCellsToGoal), 6);

    // Nothing but the file changes here: the room has to notice that by itself and load the map
    // again. Ten cells in between make a distance of 11.
    ReplaceFile(file, mapWithCellsBeforeGoal("          "));
    client.Player.RunFrames(60);
    ASSERT_TRUE(client.WaitsForTestRoom());
    EXPECT_EQ(client.Player.On(countCellsToGoal), 11);

    // The unknown character is in the fifth line of the file, which is the line that the message
    // has to name.
    ReplaceFile(file, mapWithCellsBeforeGoal("   ?   "));
    EXPECT_TRUE(client.Player.RunUntil([] { return UIManager::Instance().IsOpenedUI<AnnouncementUI>(); }, 5));
    EXPECT_NE(
        client.Player.Reads("_messageTxt").find("draft.txt:5: '?' is not in the legend"), std::string::npos)
        << client.Player.Reads("_messageTxt");
    EXPECT_TRUE(client.WaitsForTestRoom());
    // The invalid drawing has 7 cells in between and would give 8, so 11 shows that the previous
    // map is still in use.
    EXPECT_EQ(client.Player.On(countCellsToGoal), 11) << "an invalid map should leave the room unchanged";
}

}  // namespace
}  // namespace Orvanta
