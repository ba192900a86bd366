#include "testroom/TestRoom.h"

#include <gtest/gtest.h>

#include "assets/Assets.h"
#include "client/race/RacingPlayer.h"
#include "core/Files.h"
#include "core/Log.h"
#include "core/Text.h"
#include "data/heroes/HeroData.h"
#include "data/items/ItemData.h"
#include "data/maps/EditorInfoData.h"
#include "level/spawner/LevelSpawner.h"
#include "match/GameManager.h"
#include "network/NetworkRunner.h"
#include "objects/templates/Template.h"
#include "presentation/popups/AnnouncementUI.h"
#include "scenes/GameSceneManager.h"
#include "testroom/TestRoomData.h"

namespace Orvanta {
namespace {

struct Visitor {
    RacingPlayer Player{StayInTestRoom};
    std::string Problems;
    LogSink Log = ReplaceConsoleLog([this](LogLevel level, std::string_view text) {
        if (level == LogLevel::Error) Problems += Format("{0}\n", text);
    });
    ~Visitor() { ReplaceConsoleLog(Log); }

    static TestRoomData& Room() { return TestRoomData::Instance(); }
    static OVHeroController* Runner() {
        const Participant* player = PlayerManager::Local();
        return player ? AgentManager::Get(player->GetPlayerRef()) : nullptr;
    }
    bool IsThere() {
        return Player.RunUntil(
            [] { return GameSceneManager::CurrentSceneType() == SceneType::TEST_ROOM && Runner(); });
    }
    template <class Try>
    void Do(const Try& what, int frames = 20) {
        Player.On(what);
        Player.RunFrames(frames);
    }
};

TEST(TestRoom, LetsTryWhateverThereIs) {
    Visitor visitor;
    ASSERT_TRUE(visitor.IsThere());
    visitor.Do([] { Visitor::Room().Level = 15; });  // the highest level that the slider allows
    for (const HeroData& hero : visitor.Player.On(
             [] { return std::vector(DataManager::AllHeroes().begin(), DataManager::AllHeroes().end()); })) {
        visitor.Do([&] { Visitor::Room().ChangeHero(hero.ID); });
        visitor.Do([&] { Visitor::Room().SpawnDummyHero(hero.ID); });
        visitor.Player.On([&] {
            ASSERT_TRUE(Visitor::Runner()) << hero.FullName();
            EXPECT_EQ(Visitor::Runner()->DataID, hero.ID);
            EXPECT_EQ(Visitor::Runner()->Level, 15);
        });
    }
    EXPECT_GT(visitor.Player.On([] { return AgentManager::AllAgents().size(); }), 2u);
    visitor.Do([] { TestRoomData::DespawnAllDummyHero(); });
    EXPECT_EQ(visitor.Player.On([] { return AgentManager::AllAgents().size(); }), 1u);

    visitor.Do([] {
        Visitor::Room().RepeatInterval = 0.1f;
        Visitor::Room().ChangeUsingItemState(true);
    });
    for (const int id : visitor.Player.On([] {
             std::vector<int> ids;
             for (const auto& [id, item] : DataManager::Items) ids.push_back(id);
             return ids;
         })) {
        visitor.Do([id] { Visitor::Room().GetItem(id); }, 5);
        visitor.Player.On([id] {
            ASSERT_TRUE(Visitor::Runner());
            EXPECT_EQ(Visitor::Runner()->ItemSlots[0].ItemId, id);
        });
        visitor.Player.RunFrames(30);
    }
    visitor.Do([] { Visitor::Room().ChangeUsingItemState(false); });
    EXPECT_EQ(visitor.Problems, "");
}

TEST(TestRoom, PlacesWhateverThereIs) {
    Visitor visitor;
    ASSERT_TRUE(visitor.IsThere());
    visitor.Do([] { Visitor::Room().Level = 15; });
    visitor.Player.On([] {
        using enum InteractionType;
        for (const auto& [kind, info] : DataManager::InteractionInfoData) {
            const bool isOfRoute =
                kind == SpawnPoint || kind == CheckPoint || kind == BotTrigger || kind == InstantBoost;
            if (!isOfRoute && kind != Npc) TestRoomData::PlaceObject(kind);
        }
        TestRoomData::PlaceObject(Npc, "walker");
        TestRoomData::PlaceObject(Npc, "hopper");
        for (const std::string& key : Assets().Keys<Template>("templates/level/spawned"))
            TestRoomData::PlaceTemplate(key);
        for (const std::string& path : TestRoomData::Effects()) Visitor::Room().ShowEffect(path);
    });
    visitor.Player.RunFrames(60);
    EXPECT_EQ(visitor.Problems, "");
}

// The markers around the runner stay for a moment after the runner is gone.
TEST(TestRoom, CanBeLeftWithAllItsMarkers) {
    Visitor visitor;
    ASSERT_TRUE(visitor.IsThere());
    visitor.Do([] {
        TestRoomData& room = Visitor::Room();
        room.ShowCheckpointMarkers = room.ShowWireBoostRange = room.ShowRunnerMarkers = true;
    });
    visitor.Do([] { GameManager::Restart(GameManager::ShutdownReason_ReturnToLobby); }, 60);
    EXPECT_EQ(visitor.Problems, "");
}

// A designer edits the drawing of a map while the test room shows it.
TEST(TestRoom, ShowsWhatHasJustBeenSaved) {
    Visitor visitor;
    ASSERT_TRUE(visitor.IsThere());
    const std::string content = FreshFolder(), file = content + "/maps/draft.txt";
    const auto drawn = [](const std::string& between) {
        return "mode: Goal\nG: GoalArea\nmap:\n" + std::string(20, ' ') + "\n     S" + between + "G    \n" +
               std::string(60, '#') + "\n";
    };
    const auto wayToGoal = [] {
        const LevelSpawner* level = LoadedScenes().Get<LevelSpawner>();
        int cells = 0;
        const Vector3 start = level->StartingPoint()->Position();
        while (cells < 50 &&
               !level->GetInteraction({int(std::floor(start.x)) + cells, int(std::floor(start.y))}))
            ++cells;
        return cells;
    };
    ReplaceFile(file, drawn("     "));
    visitor.Do([&] {
        Assets().AddFolder(content);
        Visitor::Room().ChangeMap("maps/draft");
    });
    ASSERT_TRUE(visitor.IsThere());
    EXPECT_EQ(visitor.Player.On(wayToGoal), 6);

    ReplaceFile(file, drawn("          "));
    visitor.Player.RunFrames(60);
    ASSERT_TRUE(visitor.IsThere());
    EXPECT_EQ(visitor.Player.On(wayToGoal), 11);

    ReplaceFile(file, drawn("   ?   "));
    EXPECT_TRUE(
        visitor.Player.RunUntil([] { return UIManager::Instance().IsOpenedUI<AnnouncementUI>(); }, 5));
    EXPECT_NE(
        visitor.Player.Reads("_messageTxt").find("draft.txt:5: '?' is not in the legend"), std::string::npos)
        << visitor.Player.Reads("_messageTxt");
    EXPECT_TRUE(visitor.IsThere());
    EXPECT_EQ(visitor.Player.On(wayToGoal), 11) << "the room stays as it was";
}

}  // namespace
}  // namespace Orvanta
