#include "match/players/Player.h"

#include <gtest/gtest.h>

#include "data/DataManager.h"
#include "data/heroes/HeroData.h"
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

}  // namespace
}  // namespace Orvanta
