/*
 * Lets several games join one session in simulated frames and checks when the waiting room turns
 * into a race and who takes part. The first game to join is the host or the server and the later
 * ones are clients, so the order of the joins decides the roles. Each game has its own state,
 * which tests read and change by running code on that game. Time advances only by frames, 60 to a
 * second, and a game can quit properly or hang without a word.
 */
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

// Comparable and printable, so that a failed check shows both counts in words.
struct RunnerCount {
    int People = 0, Bots = 0;

    friend bool operator==(const RunnerCount&, const RunnerCount&) = default;
    friend std::ostream& operator<<(std::ostream& out, const RunnerCount& count) {
        return out << count.People << " people and " << count.Bots << " bots";
    }
};

// The games of players who want to race together. The first is the host or the server.
class WaitingRoom : public testing::Test {
protected:
    // One player's game, which is also its own screen interface. It keeps the task of the match,
    // whose result tells how the session ended, and the latest message announced to the player.
    struct PlayerGame final : TestGame, ScreenInterface {
        Task<std::vector<InactivePlayer>> Match;
        std::string Announced;
        void Announce(std::string_view message, std::function<void()>, bool) override { Announced = message; }
    };

    void Join(std::optional<int> expectedPlayers = {}, SessionMode modeOfFirst = SessionMode::Host) {
        // Taken before the new game is added, so it is 0 for the first one. Later games are always
        // clients, and modeOfFirst has no effect on them.
        const int number = _games.Count();
        PlayerGame& game = _games.Add();
        game.On([&] {
            Screens.Plug(game);
            GameSceneManager::SetCurrentSceneType(LOBBY);
            game.Match = PlayMatch({.ExpectedPlayers = expectedPlayers},
                number ? SessionMode::Client : modeOfFirst, _games.CreateTransport(number));
        });
    }
    template <class Code>
    auto On(int player, const Code& code) {
        return _games[player].On(code);
    }
    SceneType SceneOf(int player) { return On(player, GameSceneManager::NextOrCurrentSceneType); }
    // Returns how many seconds it takes until the player's game enters the scene. Returns -1 if it enters
    // another one first, or none within a minute.
    double SecondsUntil(int player, SceneType scene) {
        for (int frame = 0; frame < 60 * 60; ++frame) {
            if (SceneOf(player) == scene) return frame / 60.;
            // The lobby and the waiting room are stations on the way, so the search goes on there.
            // Any other scene ends it.
            if (SceneOf(player) != LOBBY && SceneOf(player) != GAME_LOBBY) break;
            _games.RunFrames(1);
        }
        return -1;
    }
    // Returns how many people and how many bots have runners in the player's game.
    RunnerCount CountRunners(int player) {
        return On(player, [] {
            RunnerCount count;
            for (const OVHeroController* runner : AgentManager::AllAgents()) {
                const bool isBot = PlayerManager::Get(runner->GetPlayerRef())->IsBot();
                ++(isBot ? count.Bots : count.People);
            }
            return count;
        });
    }

    TestGames<PlayerGame> _games{{.Delay = 0.03}};
};

TEST_F(WaitingRoom, IsSkippedIfAllPlayersJoinQuickly) {
    for (const int people : {2, 3, 4}) {
        // The players join half a second apart. With four people, the last one joins after 1.5 s
        // and must be in the race 0.5 s later.
        for (int i = 0; i < people; ++i) {
            Join(people);
            _games.RunFrames(30);
        }
        EXPECT_EQ(SceneOf(0), IN_GAME) << people;
        EXPECT_EQ(SceneOf(people - 1), IN_GAME) << people;
        // Ends these games so that the next group starts again with a host.
        _games.QuitAll();
    }
}

TEST_F(WaitingRoom, LetsPlayersRunAroundUntilAllHaveJoined) {
    // Three players are expected, so the two who are there stay in the waiting room, where bots
    // fill the field up to four runners.
    Join(3);
    Join();
    _games.RunFrames(60 * 7);
    for (const int player : {0, 1}) {
        EXPECT_EQ(SceneOf(player), GAME_LOBBY);
        EXPECT_EQ(CountRunners(player), (RunnerCount{.People = 2, .Bots = 2}));
        EXPECT_TRUE(On(player, [] { return (*OVHeroController::Local)->Controllable.Get(); }));
    }
    Join();
    EXPECT_LT(SecondsUntil(0, IN_GAME), 1);
    _games.RunFrames(60 * 2);
    for (const int player : {0, 1, 2}) EXPECT_EQ(CountRunners(player), (RunnerCount{.People = 3, .Bots = 1}));
}

TEST_F(WaitingRoom, ReplacesStandInsAndStartsTheRaceByItself) {
    Join();
    _games.RunFrames(60 * 30);  // the other players may still be starting their games
    EXPECT_EQ(CountRunners(0), (RunnerCount{.People = 1, .Bots = 3}));
    EXPECT_TRUE(On(0, [] { return (*Gathering::Instance)->WaitsForFirstClient(); }));
    Join();
    _games.RunFrames(60 * 5);
    for (const int player : {0, 1}) EXPECT_EQ(CountRunners(player), (RunnerCount{.People = 2, .Bots = 2}));
    // About 15 s are left 5 s after the client joined, so the wait lasts about 20 s from the first
    // client on.
    EXPECT_NEAR(On(1, [] { return (*Gathering::Instance)->SecondsLeft(); }), 15, 0.5);
    On(0, [] { PlayerManager::Local()->Score = 7; });  // must not count in the race
    EXPECT_NEAR(SecondsUntil(1, IN_GAME), 15, 0.5);
    int place = -1;
    // Reads the rank in each frame of the loading phase and keeps the last value. A result of -1
    // would mean that the phase was not seen at all.
    for (; On(0, OV::CurrentPhase) == GamePhase::Loading; _games.RunFrames(1))
        place = On(0, [] { return int(PlayerManager::Local()->LastRank); });
    EXPECT_EQ(place, 0) << "expected no rank from the waiting room in the race";
    _games.RunFrames(60);
    EXPECT_EQ(On(0, [] { return float(PlayerManager::Local()->Score); }), 0);
    EXPECT_EQ(CountRunners(1), (RunnerCount{.People = 2, .Bots = 2}));
    EXPECT_EQ(On(1, OV::CurrentPhase), GamePhase::Countdown);
}

// A client that came from the title once counted the removed stand-in as a player who is out of the race.
TEST_F(WaitingRoom, LeavesNoExtraPlayersOnClientsFromTheTitle) {
    Join();
    _games.RunFrames(60 * 5);
    Join();
    // Join has set the lobby as the scene. Changing it before the next frame makes this client
    // come from the title instead.
    On(1, [] { GameSceneManager::SetCurrentSceneType(TITLE); });
    _games.RunFrames(60 * 5);
    On(0, Gathering::ToggleReady);
    _games.RunFrames(60 * 2);
    ASSERT_EQ(On(1, OV::CurrentPhase), GamePhase::Countdown);
    EXPECT_EQ(On(1, [] { return PlayerManager::TotalPlayers().size(); }), 4);
}

TEST_F(WaitingRoom, GivesEachPlayerOnlyOneRunner) {
    Join();
    Join();
    _games.RunFrames(60 * 5);
    // Sends several requests at once. They come first while the player has a runner and later
    // while his dead runner is about to respawn, and neither case may give him a second one.
    const auto requestRunners = [] {
        for (int i = 0; i < 3; ++i) dynamic_cast<Player*>(PlayerManager::Local())->RPC_RequestSpawnHero();
    };
    On(1, requestRunners);
    On(0, [] { AgentManager::Get(PlayerRef::FromId(1))->OnDead(); });  // respawns by itself
    _games.RunFrames(5);
    On(1, requestRunners);
    _games.RunFrames(60 * 3);
    EXPECT_EQ(CountRunners(0), (RunnerCount{.People = 2, .Bots = 2}));
}

// A runner who respawned during the countdown could run before the others.
TEST_F(WaitingRoom, LetsNoRespawnedRunnerMoveBeforeTheStart) {
    Join();
    Join();
    _games.RunFrames(60 * 5);
    // He dies just before the host ends the waiting, so his respawn can fall into the start of the
    // race.
    On(0, [] { AgentManager::Get(PlayerRef::FromId(1))->OnDead(); });
    On(0, Gathering::ToggleReady);
    _games.RunFrames(60 * 2);
    ASSERT_EQ(On(0, OV::CurrentPhase), GamePhase::Countdown);
    for (const int id : {0, 1})
        EXPECT_FALSE(On(0, [id] { return AgentManager::Get(PlayerRef::FromId(id))->Controllable.Get(); }))
            << id;
}

TEST_F(WaitingRoom, EndsWhenTheHostIsReady) {
    Join();
    Join();
    _games.RunFrames(60 * 5);
    On(1, Gathering::ToggleReady);
    _games.RunFrames(60);
    EXPECT_EQ(SceneOf(0), GAME_LOBBY);
    // The client's readiness has reached the host by now, but on its own it must not start the
    // race.
    EXPECT_TRUE(On(0, [] { return Gathering::HumanPlayers()[1]->Ready.Get(); }));
    On(0, Gathering::ToggleReady);
    _games.RunFrames(10);
    EXPECT_EQ(SceneOf(0), IN_GAME);
    EXPECT_EQ(SceneOf(1), IN_GAME);
}

TEST_F(WaitingRoom, EndsOnAServerWhenAllPlayersAreReady) {
    Join({}, SessionMode::Server);
    _games.RunFrames(60 * 30);
    Join();
    Join();
    _games.RunFrames(60 * 5);
    // One of the two clients is not enough; the race begins once the second is ready too.
    On(1, Gathering::ToggleReady);
    _games.RunFrames(60);
    EXPECT_EQ(SceneOf(1), GAME_LOBBY);
    On(2, Gathering::ToggleReady);
    _games.RunFrames(10);
    EXPECT_EQ(SceneOf(1), IN_GAME);
}

TEST_F(WaitingRoom, GoesOnWhenAPlayerLeaves) {
    Join();
    Join();
    _games.RunFrames(60 * 5);
    On(1, [] { GameManager::Restart(GameManager::ShutdownReason_ReturnToLobby); });
    _games.RunFrames(30);
    EXPECT_EQ(SceneOf(1), LOBBY);
    EXPECT_EQ(_games[1].Announced, "") << "expected no message for the player who leaves";
    EXPECT_FALSE(On(0, [] { return (*Gathering::Instance)->WaitsForFirstClient(); }))
        << "expected the countdown to go on";
    // The countdown had about 15 s left when the client went, and half a second has passed since.
    // It must neither stop nor start anew.
    EXPECT_NEAR(SecondsUntil(0, IN_GAME), 14.5, 0.5);
    _games.RunFrames(60 * 2);
    EXPECT_EQ(CountRunners(0), (RunnerCount{.People = 1, .Bots = 3}));
}

// If the client's program was killed or its network failed, the host receives no goodbye.
TEST_F(WaitingRoom, GivesTheSeatOfALostPlayerToTheNextOne) {
    // The host expects five players, so the race does not start at once with four.
    for (int i = 0; i < 4; ++i) Join(i ? std::nullopt : std::optional(5));
    _games.RunFrames(60 * 2);
    _games[3].HangFor(60);
    _games.RunFrames(60 * 7);
    EXPECT_EQ(CountRunners(0).People, 3);
    Join();
    _games.RunFrames(60 * 4);
    // The three who remained and the newcomer make four; the lost player no longer counts.
    EXPECT_EQ(On(4, [] { return PlayerManager::TotalPlayers().size(); }), 4);
    EXPECT_EQ(SceneOf(4), IN_GAME);
}

TEST_F(WaitingRoom, StartsTheRaceWithoutLostPlayers) {
    Join();
    Join();
    _games.RunFrames(60 * 5);
    _games[1].HangFor(60);
    _games.RunFrames(60 * 2);
    On(0, Gathering::ToggleReady);
    // The host is ready 2 s after the client fell silent, but the race starts only about 4 s
    // later, once the client is given up.
    EXPECT_NEAR(SecondsUntil(0, IN_GAME), 4, 0.5);
    _games.RunFrames(60 * 2);
    EXPECT_EQ(CountRunners(0), (RunnerCount{.People = 1, .Bots = 3}));
}

TEST_F(WaitingRoom, DoesntWaitForPlayersWhoAreLostWhileTheRaceLoads) {
    for (int i = 0; i < 3; ++i) Join(3);
    ASSERT_GE(SecondsUntil(0, IN_GAME), 0);
    // The game hangs right after the host entered the race, for much longer than the 9 s in which
    // the others must reach the countdown.
    _games[2].HangFor(60);
    _games.RunFrames(60 * 9);
    for (const int player : {0, 1}) EXPECT_EQ(On(player, OV::CurrentPhase), GamePhase::Countdown);
}

TEST_F(WaitingRoom, NotifiesClientsThatTheHostHasLeft) {
    Join();
    Join();
    _games.RunFrames(60 * 5);
    _games.Quit(0);
    _games.RunFrames(60);
    EXPECT_EQ(SceneOf(1), LOBBY);
    EXPECT_EQ(_games[1].Announced, "The host has left, so the race is over.");
    // Whoever waits for the result of the match learns of its end through this exception.
    EXPECT_THROW(_games[1].Match.Result(), SessionEnded);
}

TEST_F(WaitingRoom, ReportsALostConnectionIfAServerIsGone) {
    Join({}, SessionMode::Server);
    Join();
    On(0, [] { (*GameManager::Instance)->RoomInfo.Edit()->MatchmakeId = "7"; });
    // Gives the changed room info a second to reach the client before the server quits.
    _games.RunFrames(60);
    _games.Quit(0);
    _games.RunFrames(60);
    EXPECT_EQ(_games[1].Announced, "The connection to the race was lost.");
}

}  // namespace
}  // namespace Orvanta
