/*
 * Checks what the player's account hears from a match: a finished time attack posts its record,
 * and new tries use up lives if the run is a solo run. Each test plugs in an account that notes
 * the calls it gets and then plays a real match. The first drives a single game frame by frame,
 * the second compares one person alone with two in a shared session.
 */
#include <gtest/gtest.h>

#include "core/Clock.h"
#include "core/GameInstance.h"
#include "data/DataManager.h"
#include "interfaces/Account.h"
#include "loop/Frame.h"
#include "match/GameManager.h"
#include "match/launch/GameLauncher.h"
#include "match/launch/PlayMatch.h"
#include "match/players/AgentManager.h"
#include "simulation/OV.h"
#include "simulation/hero/OVHeroController.h"
#include "support/TestGames.h"

namespace Orvanta {
namespace {

TEST(SoloRecord, ReachesTheAccountAfterATimeAttack) {
    GameInstance instance;
    const GameInstance::Scope scope(instance);
    Time().Drive({});
    DataManager::Load();
    // Declared before the match, so that it still exists whenever the match posts something.
    struct : AccountInterface {
        std::vector<SoloRecord> Records;
        Task<> PostRecord(SoloRecord record) override {
            Records.push_back(record);
            return {};
        }
    } account;
    Account.Plug(account);
    std::vector<std::string> options{"--mode", "TimeAttack", "--seed", "1", "--autoplay"};
    const auto match = PlayMatch(MatchChoice::TakeOptions(options));
    while (!match.Done()) RunFrame(1. / 60);
    // Throws if the match has failed, so that the test reports the cause and not just a missing
    // record.
    match.Result();
    ASSERT_EQ(account.Records.size(), 1u);
    const SoloRecord& record = account.Records[0];
    EXPECT_FALSE(record.MapDocId.empty());
    EXPECT_NE(record.HeroID, 0);
    EXPECT_TRUE(record.PlayData.contains(MissionType::MatchCount));
    EXPECT_GT(record.End, record.Start);
}

// In a solo run each try costs a life. A host can claim that any match is a solo run, which must not cost its
// players' lives.
TEST(Lives, AreOnlyUsedInSoloRuns) {
    // Each game is its own account, so lives are counted separately for each person.
    struct Game final : TestGame, AccountInterface {
        int UsedLives = 0;
        Task<bool> Entry;
        Task<SpawnPermission> RequestSpawnPermission(MatchType match, bool isFirstSpawn) override {
            ++UsedLives;
            // Counts the request and leaves the answer to the interface's default, so that
            // spawning goes on as without the counter.
            return AccountInterface::RequestSpawnPermission(match, isFirstSpawn);
        }
    };
    for (const int people : {1, 2}) {
        TestGames<Game> games;
        for (int number = 0; number < people; ++number) {
            Game& game = games.Add();
            game.On([&] {
                Account.Plug(game);
                const SessionMode host = people > 1 ? SessionMode::Host : SessionMode::Single;
                // Both rounds claim the same solo match type and differ in the session mode. The
                // first game is single or host, and a second one is a client.
                game.Entry = GameLauncher::Instance().OnEnterRoom({.MapDocId = "Orvanta-Meadow Dash",
                                                                      .MapCreatorId = "Orvanta",
                                                                      .MapName = "Meadow Dash",
                                                                      .MatchType = MatchType::ChallengeEasy},
                    number ? SessionMode::Client : host,
                    people > 1 ? games.CreateTransport(number) : nullptr);
            });
        }
        // Lets the games enter the room first, as the bots are to fill the seats that people leave
        // free.
        games.RunFrames(100);
        games[0].On([] {
            GameLauncher::Instance().FillUpWithBots();
            (*GameManager::Instance)->StartGame();
        });
        games.RunFrames(600);
        games[0].On([] {
            // Deaths must happen during the race to count as a new try, so the test checks the
            // phase before it kills anybody.
            ASSERT_EQ(OV::CurrentPhase(), GamePhase::Running);
            // Walks over a copy, since a death may change the list of runners.
            for (OVHeroController* runner : std::vector(AgentManager::AllAgents())) runner->OnDead();
        });
        games.RunFrames(120);
        games[0].On(
            [] { EXPECT_EQ(AgentManager::AllAgents().size(), 4u) << "expected all runners to respawn"; });
        // Alone, the first spawn and the one after the death make two requests. With two people,
        // neither account may get any.
        for (int number = 0; number < people; ++number)
            EXPECT_EQ(games[number].UsedLives, people == 1 ? 2 : 0);
    }
}

}  // namespace
}  // namespace Orvanta
