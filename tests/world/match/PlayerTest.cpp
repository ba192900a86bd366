#include "match/players/Player.h"

#include <gtest/gtest.h>

#include "data/DataManager.h"
#include "data/heroes/HeroData.h"
#include "data/items/ItemData.h"
#include "ports/Account.h"
#include "scenes/GameSceneManager.h"
#include "support/TestSession.h"

namespace Orvanta {
namespace {

// What a client says of himself can be anything, and come at any time.
TEST(Player, BringsOnlyWhatThereIs) {
    TestSession session(1);
    session.OnAll([] { DataManager::Load(); });
    session.Join();
    session.OnHost([&] {
        Player& player = *session.Host()
                              .Spawn("templates/player", {}, {}, session.Host().Players()[1])
                              ->Object()
                              .Get<Player>();
        const int dozavi = DataManager::AllHeroes().front().ID;
        const int skin = DataManager::GetHero(dozavi)->DefaultSkin;
        const int other = (*std::next(DataManager::AllHeroes().begin())).ID;
        EXPECT_EQ(player.HeroID, dozavi) << "he has one before his game has told anything";
        player.LobbyHeroUpdate(other, skin);
        EXPECT_EQ(player.HeroID, other);
        EXPECT_EQ(player.SkinID, DataManager::GetHero(other)->DefaultSkin) << "that skin is another hero's";
        player.LobbyHeroUpdate(-1, 0);
        EXPECT_EQ(player.HeroID, dozavi);

        const int item = DataManager::Items->begin()->first;
        const std::vector<DeckItemNetworkStruct> good{{item, true, 1, 1, 1}};
        for (const auto& bad : std::vector<std::vector<DeckItemNetworkStruct>>{
                 {{-5, true, 1, 1, 1}}, {{item, true, 1, -1, 1}}, {good[0], good[0]}}) {
            player.LobbyDeckUpdate(bad);
            EXPECT_EQ(player.DeckItems[0].ItemId, 0);
        }
        player.LobbyDeckUpdate(good);
        EXPECT_EQ(player.DeckItems[0].ItemId, item);

        GameSceneManager::SetCurrentSceneType(SceneType::IN_GAME);
        player.LobbyHeroUpdate(other, 0);
        player.LobbyDeckUpdate({{item, true, 1, 5, 1}});
        EXPECT_EQ(player.HeroID, dozavi) << "nobody changes during a race";
        EXPECT_EQ(player.DeckItems[0].Level, 1);
    });
}

TEST(Player, IsWhoHisAccountSays) {
    struct KimsAccount final : AccountPort {
        AccountProfile Profile() override {
            AccountProfile kim{.Uid = "kim:laptop"};
            kim.Runner = {.PlayerName = "Kim", .Mmr = 88.5f, .Ranked = true, .HeroID = 2, .HeroLevel = 3};
            for (int hero = 1; hero <= 9; ++hero) kim.Heroes.push_back({hero, 1, 0});
            return kim;
        }
    } account;
    TestSession session(1);
    session.OnAll([] { DataManager::Load(); });
    session.Join();
    session.OnClient(0, [&] { Account.Plug(account); });
    session.OnHost([&] { session.Host().Spawn("templates/player", {}, {}, session.Host().Players()[1]); });
    session.RunTicks(30);
    session.OnHost([&] {
        const Player& kim = *session.Get<Player>();
        EXPECT_EQ(kim.Uid, "kim:laptop");
        EXPECT_EQ(kim.PlayerName, "Kim");
        EXPECT_EQ(kim.Mmr, 88.5f);
        EXPECT_TRUE(kim.Ranked);
        EXPECT_EQ(kim.HeroID, 2);
        EXPECT_EQ(kim.HeroLevel, 3);
        EXPECT_NE(kim.PlayerHeroes[5].HeroID, 0);
    });
}

// His game may be slow to say who he is, or never say it.
TEST(Player, HasAHeroInAnyRace) {
    TestSession session(1, {.Delay = 0.1});
    session.OnAll([] { DataManager::Load(); });
    session.Join();
    session.OnHost([&] {
        GameSceneManager::SetCurrentSceneType(SceneType::IN_GAME);
        session.Host().Spawn("templates/player", {}, {}, session.Client(0).LocalPlayer());
        EXPECT_NE(session.Get<Player>()->HeroID, 0);
    });
}

}  // namespace
}  // namespace Orvanta
