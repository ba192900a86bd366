/*
 * Checks on a running test match when a request for a hero creates a runner, where it appears and
 * which skin the peers show. Requests go through OVHeroSpawnEvent::Trigger on the host and take
 * effect while the match runs on, so the tests advance time before they look up the runner. The
 * bot's first runner is despawned beforehand, so that a runner found later must come from the
 * request.
 */
#include <gtest/gtest.h>

#include "data/heroes/CharacterSkinData.h"
#include "match/TestMatch.h"
#include "match/spawning/OVHeroSpawnEvent.h"
#include "scenes/GameSceneManager.h"
#include "show/Visual.h"

namespace Orvanta {
namespace {

using enum OVHeroSpawnEvent::E;

class HeroSpawner : public testing::Test {
protected:
    TestMatch match{{.Bots = 1}};
    const PlayerRef bot = TestMatch::BotRef(0);
    // Initialized after match and bot, because the lambda uses both.
    const int hero = match.OnHost([&] { return int(PlayerManager::Get(bot)->HeroID); });

    void SetUp() override {
        match.OnHost([&] { AgentManager::Get(bot)->DespawnObject(); });
    }
    // Requests a runner and returns the player's runner afterwards, or null.
    OVHeroController* Request(OVHeroSpawnEvent::E type, int heroId, PlayerRef player, Vector3 at = {}) {
        constexpr int unknownSkin = -1;
        return match.OnHost([&] {
            GameObject& place = GameObject::Create("Place");
            place.SetPosition(at);
            OVHeroSpawnEvent::Trigger(type, heroId, unknownSkin, player, &place);
            // The lookup below would come too early without this short run of the match.
            match.RunSeconds(0.02f);
            return AgentManager::Get(player);
        });
    }
};

TEST_F(HeroSpawner, SpawnsNothingForMissingPlayersAndUnknownHeroes) {
    // Each request has one thing wrong: first the player, then the hero.
    EXPECT_EQ(Request(Spawn, hero, PlayerRef::FromId(3)), nullptr);
    EXPECT_EQ(Request(Spawn, -1, bot), nullptr);
}

TEST_F(HeroSpawner, SpawnsAtTheStartOrAtTheRequestedPosition) {
    const Vector3 requestedPosition{20, 30};
    const OVHeroController* placed = Request(SpawnAtPosition, hero, bot, requestedPosition);
    EXPECT_LT((placed->Object().Position() - requestedPosition).Length(), 1);
    match.OnHost([&] { AgentManager::Get(bot)->DespawnObject(); });
    // Spawn gets the same position as above and must ignore it.
    const OVHeroController* atStart = Request(Spawn, hero, bot, requestedPosition);
    EXPECT_GT((atStart->Object().Position() - requestedPosition).Length(), 1);
}

TEST(SkinInARace, IsShownOnAllPeers) {
    TestMatch match({.Bots = 1, .Clients = 1});
    const PlayerRef bot = TestMatch::BotRef(0);
    const auto shownModel = [&] {
        return AgentManager::Get(bot)->Object().Find("InterpolationRoot/Model")->Get<Visual>()->Asset();
    };
    // The explicit return type makes the lambda return the entry in the loaded data and not a
    // copy.
    const CharacterSkinData& chosen = match.OnHost([&]() -> const CharacterSkinData& {
        AgentManager::Get(bot)->DespawnObject();
        const CharacterSkinData& last =
            std::prev(DataManager::CharacterSkinData[int(PlayerManager::Get(bot)->HeroID)].end())->second;
        OVHeroSpawnEvent::Trigger(Spawn, last.HeroId, last.ID, bot);
        return last;
    });
    match.RunSeconds(0.5f);
    EXPECT_EQ(match.OnHost(shownModel), chosen.LobbyAssetPath);
    EXPECT_EQ(match.OnClient(0, shownModel), chosen.LobbyAssetPath);
}

TEST_F(HeroSpawner, WaitsUntilTheLevelIsLoaded) {
    // The request made during loading must be kept: the runner appears after the change to IN_GAME
    // without a second Trigger.
    match.OnHost([] { GameSceneManager::SetCurrentSceneType(SceneType::LOADING); });
    EXPECT_EQ(Request(Spawn, hero, bot), nullptr);
    match.OnHost([] { GameSceneManager::SetCurrentSceneType(SceneType::IN_GAME); });
    match.RunSeconds(0.02f);
    EXPECT_NE(match.OnHost([&] { return AgentManager::Get(bot); }), nullptr);
}

}  // namespace
}  // namespace Orvanta
