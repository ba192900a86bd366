#include "match/launch/Gathering.h"

#include <gtest/gtest.h>

#include "interfaces/Screens.h"
#include "match/GameManager.h"
#include "match/launch/PlayMatch.h"
#include "match/players/AgentManager.h"
#include "match/players/Player.h"
#include "match/players/PlayerManager.h"
#include "network/NetworkRunner.h"
#include "scenes/GameSceneManager.h"
#include "simulation/OV.h"
#include "simulation/hero/OVHeroController.h"
#include "support/TestGames.h"

namespace Orvanta {
namespace {

using enum SceneType;

// The games of players who want to race together. The first is the host or the server.
class TestGathering : public testing::Test {
protected:
    struct Side final : TestGame, ScreenInterface {
        Task<std::vector<InactivePlayer>> Match;
        std::string Announced;
        void Announce(std::string_view message, std::function<void()>, bool) override { Announced = message; }
    };

    void Come(std::optional<int> asked = {}, SessionMode first = SessionMode::Host) {
        const int number = _sides.Count();
        Side& side = _sides.Add();
        side.On([&] {
            Screens.Plug(side);
            GameSceneManager::SetCurrentSceneType(LOBBY);
            side.Match = PlayMatch(
                {.ExpectedPlayers = asked}, number ? SessionMode::Client : first, _sides.Link(number));
        });
    }
    template <class Code>
    auto On(int player, const Code& code) {
        return _sides[player].On(code);
    }
    SceneType SceneOf(int player) { return On(player, GameSceneManager::NextSceneType); }
    // Returns how many seconds it takes until the player's game enters the scene. Returns -1 if it enters
    // another one first, or none within a minute.
    double SecondsUntil(int player, SceneType scene) {
        for (int frame = 0; frame < 60 * 60; ++frame) {
            if (SceneOf(player) == scene) return frame / 60.;
            if (SceneOf(player) != LOBBY && SceneOf(player) != GAME_LOBBY) break;
            _sides.RunFrames(1);
        }
        return -1;
    }
    // Returns how many people and how many bots have runners in the player's game.
    std::pair<int, int> Company(int player) {
        return On(player, [] {
            std::pair<int, int> company;
            for (const OVHeroController* runner : AgentManager::AllAgents())
                ++(PlayerManager::Get(runner->GetPlayerRef())->IsBot() ? company.second : company.first);
            return company;
        });
    }

    TestGames<Side> _sides{{.Delay = 0.03}};
};

TEST_F(TestGathering, LeadsThoseWhoAreAllQuickStraightIntoTheRace) {
    for (const int people : {2, 3, 4}) {
        for (int i = 0; i < people; ++i) {
            Come(people);
            _sides.RunFrames(30);
        }
        EXPECT_EQ(SceneOf(0), IN_GAME) << people;
        EXPECT_EQ(SceneOf(people - 1), IN_GAME) << people;
        _sides.EndAll();
    }
}

TEST_F(TestGathering, LetsPeopleRunAboutUntilAllAreHere) {
    Come(3);
    Come();
    _sides.RunFrames(60 * 7);
    for (const int player : {0, 1}) {
        EXPECT_EQ(SceneOf(player), GAME_LOBBY);
        EXPECT_EQ(Company(player), std::pair(2, 2));
        EXPECT_TRUE(On(player, [] { return (*OVHeroController::Local)->Controllable.Get(); }));
    }
    Come();
    EXPECT_LT(SecondsUntil(0, IN_GAME), 1);
    _sides.RunFrames(60 * 2);
    for (const int player : {0, 1, 2}) EXPECT_EQ(Company(player), std::pair(3, 1));
}

TEST_F(TestGathering, MakesRoomForWhoeverComesAndBeginsByItself) {
    Come();
    _sides.RunFrames(60 * 30);  // the other players may still be starting their games
    EXPECT_EQ(Company(0), std::pair(1, 3));
    EXPECT_TRUE(On(0, [] { return (*Gathering::Instance)->WaitsForFirstClient(); }));
    Come();
    _sides.RunFrames(60 * 5);
    for (const int player : {0, 1}) EXPECT_EQ(Company(player), std::pair(2, 2));
    EXPECT_NEAR(On(1, [] { return (*Gathering::Instance)->SecondsLeft(); }), 15, 0.5);
    On(0, [] { PlayerManager::Local()->Score = 7; });  // must not count in the race
    EXPECT_NEAR(SecondsUntil(1, IN_GAME), 15, 0.5);
    int place = -1;
    for (; On(0, OV::CurrentPhase) == GamePhase::Loading; _sides.RunFrames(1))
        place = On(0, [] { return int(PlayerManager::Local()->LastRank); });
    EXPECT_EQ(place, 0) << "or the race begins somewhere on its way";
    _sides.RunFrames(60);
    EXPECT_EQ(On(0, [] { return float(PlayerManager::Local()->Score); }), 0);
    EXPECT_EQ(Company(1), std::pair(2, 2));
    EXPECT_EQ(On(1, OV::CurrentPhase), GamePhase::Countdown);
}

// A client that came from the title once counted the removed stand-in as a player who is out of the race.
TEST_F(TestGathering, IsForgottenByWhoeverComesStraightFromTheTitle) {
    Come();
    _sides.RunFrames(60 * 5);
    Come();
    On(1, [] { GameSceneManager::SetCurrentSceneType(TITLE); });
    _sides.RunFrames(60 * 5);
    On(0, Gathering::ToggleReady);
    _sides.RunFrames(60 * 2);
    ASSERT_EQ(On(1, OV::CurrentPhase), GamePhase::Countdown);
    EXPECT_EQ(On(1, [] { return PlayerManager::TotalPlayers().size(); }), 4);
}

TEST_F(TestGathering, GivesNobodyASecondRunner) {
    Come();
    Come();
    _sides.RunFrames(60 * 5);
    const auto ask = [] {
        for (int i = 0; i < 3; ++i) dynamic_cast<Player*>(PlayerManager::Local())->RPC_RequestSpawnHero();
    };
    On(1, ask);
    On(0, [] { AgentManager::Get(PlayerRef::FromId(1))->OnDead(); });  // respawns by itself
    _sides.RunFrames(5);
    On(1, ask);
    _sides.RunFrames(60 * 3);
    EXPECT_EQ(Company(0), std::pair(2, 2));
}

// A runner who respawned during the countdown could run before the others.
TEST_F(TestGathering, BringsNobodyBackIntoTheRaceWhoHasDiedBeforeIt) {
    Come();
    Come();
    _sides.RunFrames(60 * 5);
    On(0, [] { AgentManager::Get(PlayerRef::FromId(1))->OnDead(); });
    On(0, Gathering::ToggleReady);
    _sides.RunFrames(60 * 2);
    ASSERT_EQ(On(0, OV::CurrentPhase), GamePhase::Countdown);
    for (const int id : {0, 1})
        EXPECT_FALSE(On(0, [id] { return AgentManager::Get(PlayerRef::FromId(id))->Controllable.Get(); }))
            << id;
}

TEST_F(TestGathering, BeginsAsSoonAsItsHostWants) {
    Come();
    Come();
    _sides.RunFrames(60 * 5);
    On(1, Gathering::ToggleReady);
    _sides.RunFrames(60);
    EXPECT_EQ(SceneOf(0), GAME_LOBBY);
    EXPECT_TRUE(On(0, [] { return Gathering::People()[1]->Ready.Get(); }));
    On(0, Gathering::ToggleReady);
    _sides.RunFrames(10);
    EXPECT_EQ(SceneOf(0), IN_GAME);
    EXPECT_EQ(SceneOf(1), IN_GAME);
}

TEST_F(TestGathering, BeginsOnAServerAsSoonAsAllWant) {
    Come({}, SessionMode::Server);
    _sides.RunFrames(60 * 30);
    Come();
    Come();
    _sides.RunFrames(60 * 5);
    On(1, Gathering::ToggleReady);
    _sides.RunFrames(60);
    EXPECT_EQ(SceneOf(1), GAME_LOBBY);
    On(2, Gathering::ToggleReady);
    _sides.RunFrames(10);
    EXPECT_EQ(SceneOf(1), IN_GAME);
}

TEST_F(TestGathering, GoesOnWithoutWhoeverLeaves) {
    Come();
    Come();
    _sides.RunFrames(60 * 5);
    On(1, [] { GameManager::Restart(GameManager::ShutdownReason_ReturnToLobby); });
    _sides.RunFrames(30);
    EXPECT_EQ(SceneOf(1), LOBBY);
    EXPECT_EQ(_sides[1].Announced, "") << "whoever leaves knows that";
    EXPECT_FALSE(On(0, [] { return (*Gathering::Instance)->WaitsForFirstClient(); })) << "the clock goes on";
    EXPECT_NEAR(SecondsUntil(0, IN_GAME), 14.5, 0.5);
    _sides.RunFrames(60 * 2);
    EXPECT_EQ(Company(0), std::pair(1, 3));
}

// If the client's program was killed or its network failed, the host receives no goodbye.
TEST_F(TestGathering, GivesWhoeverWasLostTheirPlaceBack) {
    for (int i = 0; i < 4; ++i) Come(i ? std::nullopt : std::optional(5));
    _sides.RunFrames(60 * 2);
    _sides[3].StandStill(60);
    _sides.RunFrames(60 * 7);
    EXPECT_EQ(Company(0).first, 3);
    Come();
    _sides.RunFrames(60 * 4);
    EXPECT_EQ(On(4, [] { return PlayerManager::TotalPlayers().size(); }), 4);
    EXPECT_EQ(SceneOf(4), IN_GAME);
}

TEST_F(TestGathering, TakesNobodyIntoTheRaceWhoIsLost) {
    Come();
    Come();
    _sides.RunFrames(60 * 5);
    _sides[1].StandStill(60);
    _sides.RunFrames(60 * 2);
    On(0, Gathering::ToggleReady);
    EXPECT_NEAR(SecondsUntil(0, IN_GAME), 4, 0.5);
    _sides.RunFrames(60 * 2);
    EXPECT_EQ(Company(0), std::pair(1, 3));
}

TEST_F(TestGathering, KeepsNobodyWaitingForWhoeverIsLostWhileTheRaceLoads) {
    for (int i = 0; i < 3; ++i) Come(3);
    ASSERT_GE(SecondsUntil(0, IN_GAME), 0);
    _sides[2].StandStill(60);
    _sides.RunFrames(60 * 9);
    for (const int player : {0, 1}) EXPECT_EQ(On(player, OV::CurrentPhase), GamePhase::Countdown);
}

TEST_F(TestGathering, TellsTheOthersWhenItsHostIsGone) {
    Come();
    Come();
    _sides.RunFrames(60 * 5);
    _sides.End(0);
    _sides.RunFrames(60);
    EXPECT_EQ(SceneOf(1), LOBBY);
    EXPECT_EQ(_sides[1].Announced, "The host has left, so the race is over.");
    EXPECT_THROW(_sides[1].Match.Result(), SessionEnded);
}

TEST_F(TestGathering, SpeaksOfNoHostWhereAServerHoldsTheRace) {
    Come({}, SessionMode::Server);
    Come();
    On(0, [] { (*GameManager::Instance)->RoomInfo.Edit()->MatchmakeId = "7"; });
    _sides.RunFrames(60);
    _sides.End(0);
    _sides.RunFrames(60);
    EXPECT_EQ(_sides[1].Announced, "The connection to the race was lost.");
}

}  // namespace
}  // namespace Orvanta
