#include "match/players/Player.h"

#include <gtest/gtest.h>

#include "data/DataManager.h"
#include "data/heroes/HeroData.h"
#include "match/GameManager.h"
#include "match/players/PlayerManager.h"
#include "objects/Scenes.h"
#include "scenes/GameSceneManager.h"
#include "support/TestSession.h"

namespace Orvanta {
namespace {

// What a client says of himself can be anything.
TEST(Player, BringsOnlyWhatThereIs) {
    TestSession session(1);
    session.Join();
    session.OnHost([&] {
        DataManager::Load();
        Player& player = *session.Host().Spawn("templates/player")->Object().Get<Player>();
        const int dozavi = DataManager::AllHeroes().front().ID;
        const int skin = DataManager::GetHero(dozavi)->DefaultSkin;
        const int other = (*std::next(DataManager::AllHeroes().begin())).ID;
        player.LobbyHeroUpdate(other, skin);
        EXPECT_EQ(player.HeroID, other);
        EXPECT_EQ(player.SkinID, DataManager::GetHero(other)->DefaultSkin) << "that skin is another hero's";
        player.LobbyHeroUpdate(-1, 0);
        EXPECT_EQ(player.HeroID, dozavi);

        player.LobbyDeckUpdate({{-5, true, 1, 1, 1}});
        EXPECT_EQ(player.DeckItems[0].ItemId, 0);
    });
}

// His game may be slow to say who he is, or never say it.
TEST(Player, HasAHeroInAnyRace) {
    TestSession session(1, {.Delay = 0.1});
    session.OnAll([] { DataManager::Load(); });
    session.Join();
    session.OnHost([&] {
        GameSceneManager::SetCurrentSceneType(SceneType::IN_GAME);
        session.Host().Spawn("templates/game_manager", {}, {}, {}, [](NetworkObject& object) {
            object.Object().Get<GameManager>()->RoomInfo = {.MapCreatorId = "Orvanta", .MapName = "Training"};
        });
        session.Host().Spawn("templates/player", {}, {}, session.Client(0).LocalPlayer(),
            [](NetworkObject& object) { KeepAcrossScenes(object.Object()); });
    });
    session.RunTicks(30);
    session.OnHost([&] {
        EXPECT_NE(PlayerManager::ActivePlayers().front()->HeroID, 0);
        PlayerManager::ActivePlayers().front()->HeroID = 0;
        (*GameManager::Instance)->StartGame();
        EXPECT_NE(PlayerManager::ActivePlayers().front()->HeroID, 0);
    });
}

}  // namespace
}  // namespace Orvanta
