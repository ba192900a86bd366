/*
 * Plays whole matches through PlayMatch and checks their ranking, records, lighting and failures.
 * Most tests create a GameInstance with its scope, load the data and call RunFrame with a sixtieth
 * of a second until the match is done. Result then returns the players with the winner first, or
 * throws what went wrong. The test with a server and a client uses TestGames instead, where each
 * game keeps its own match task.
 */
#include "match/launch/PlayMatch.h"

#include <gtest/gtest.h>

#include "core/Clock.h"
#include "core/GameInstance.h"
#include "core/Text.h"
#include "data/DataManager.h"
#include "data/effects/EffectData.h"
#include "data/skills/SkillData.h"
#include "effects/SpawnEffect.h"
#include "level/spawner/LevelSpawner.h"
#include "loop/Frame.h"
#include "match/GameManager.h"
#include "match/phases/GamePhaseManager.h"
#include "match/players/AgentManager.h"
#include "match/players/PlayerManager.h"
#include "match/records/GamePlayDataManager.h"
#include "scenes/GameSceneManager.h"
#include "show/Visual.h"
#include "simulation/OV.h"
#include "simulation/hero/OVHeroController.h"
#include "support/TestGames.h"
#include "support/TestSession.h"

namespace Orvanta {
namespace {

// Plays a match and returns its players, the winner first.
std::vector<InactivePlayer> RankingOfMatch(std::vector<std::string> options) {
    Time().Drive({});
    DataManager::Load();
    const auto match = PlayMatch(MatchChoice::TakeOptions(options));
    while (!match.Done()) RunFrame(1. / 60);
    return match.Result();
}

// Plays a match of bots and returns a line for each player.
std::string SummaryOfMatch(const char* seed) {
    // The lines follow the ranking, so a different order changes the text as well as a different
    // life or time.
    std::string text;
    for (const InactivePlayer& player : RankingOfMatch({"--seed", seed, "--autoplay"}))
        text +=
            Format("{0} {1} {2} {3:F2}\n", player.PlayerName, player.HeroID, player.Life, player.AliveTime);
    return text;
}

// The matches run one after the other in one game instance, so this also fails if a match leaves something
// behind.
TEST(PlayMatch, HasTheSameResultWithTheSameSeed) {
    GameInstance instance;
    const GameInstance::Scope scope(instance);
    const std::string first = SummaryOfMatch("7");
    // One line for each of the four runners, which also rules out that two empty texts are
    // compared.
    EXPECT_EQ(std::ranges::count(first, '\n'), 4) << first;
    EXPECT_EQ(SummaryOfMatch("7"), first);
    // A seed without effect would pass the check above but not this one.
    EXPECT_NE(SummaryOfMatch("8"), first);
}

// Missions are counted by these records.
void ExpectRecordsOf(const std::vector<InactivePlayer>& places) {
    // Raised before each comparison with the recorded rank, so the four players are expected to
    // have the ranks 1, 2, 3 and 4.
    int place = 0;
    for (const InactivePlayer& player : places) {
        const auto* records = GamePlayDataManager::Instance().Get(player.PlayerRef);
        ASSERT_TRUE(records);
        // Only the player in first place may have a record of a win.
        EXPECT_EQ(records->contains(MissionType::GameWin), player.PlayerRef == places[0].PlayerRef);
        ASSERT_EQ(records->count(MissionType::MatchCount), 1u);
        EXPECT_EQ(records->at(MissionType::MatchCount)[0].Properties.at(MissionPropertyType::Rank), ++place);
        EXPECT_TRUE(records->contains(MissionType::TotalDamageTaken));
    }
}

TEST(PlayMatch, RanksPlayersByTheRulesOfEveryMode) {
    // Names what decides each mode: remaining lives, wins or score. The comparisons are strict, so
    // a tie between the first two places fails.
    const struct {
        const char* mode;
        std::function<bool(const InactivePlayer&, const InactivePlayer&)> isBetter;
    } cases[] = {
        {"Main", [](const auto& first, const auto& next) { return first.Life > next.Life; }},
        {"FallingSky", [](const auto& first, const auto& next) { return first.Life > next.Life; }},
        {"TimeAttack", [](const auto& first, const auto& next) { return first.WinCount > next.WinCount; }},
        {"Goal", [](const auto& first, const auto& next) { return first.WinCount > next.WinCount; }},
        {"CrownChaser", [](const auto& first, const auto& next) { return first.Score > next.Score; }},
    };
    for (const auto& c : cases)
        for (const char* seed : {"1", "2", "3"}) {
            // Each of the 15 matches, five modes with three seeds, gets its own game instance and
            // so starts afresh.
            GameInstance instance;
            const GameInstance::Scope scope(instance);
            const std::vector<InactivePlayer> places =
                RankingOfMatch({"--mode", c.mode, "--seed", seed, "--autoplay"});
            ASSERT_EQ(places.size(), 4u) << c.mode << " with the seed " << seed;
            EXPECT_TRUE(c.isBetter(places[0], places[1])) << c.mode << " with the seed " << seed;
            ExpectRecordsOf(places);
        }
}

TEST(PlayMatch, LightsTheLevelFromTheCountdownUntilTheResult) {
    GameInstance instance;
    const GameInstance::Scope scope(instance);
    Time().Drive({});
    DataManager::Load();
    const auto match = PlayMatch({.Map = "Carousel", .Seed = 1, .Autoplay = true});
    // Overwritten in every frame, so a light that still fades when a phase begins doesn't matter,
    // only where it ends.
    std::map<GamePhase, float> lit;  // the last value in each phase
    while (!match.Done()) {
        RunFrame(1. / 60);
        if (const Visual* level = LevelSpawner::Background->Get())
            lit[OV::CurrentPhase()] = level->Number("lit");
    }
    EXPECT_EQ(lit[GamePhase::Introduction], 0);
    EXPECT_EQ(lit[GamePhase::ReadyCamera], 0);
    EXPECT_EQ(lit[GamePhase::Countdown], 1);
    EXPECT_EQ(lit[GamePhase::Running], 1);
    EXPECT_EQ(lit[GamePhase::GameResult], 0);
}

TEST(PlayMatch, AddsNoBotsInAStage) {
    GameInstance instance;
    const GameInstance::Scope scope(instance);
    Time().Drive({});
    DataManager::Load();
    const auto match = PlayMatch({.Map = "First Jumps", .Seed = 1});
    // Gives up after 600 frames, which are 10 seconds, so that a match that never starts fails
    // below instead of blocking the test.
    for (int frame = 0; frame < 600 && OV::CurrentPhase() != GamePhase::Running; ++frame) RunFrame(1. / 60);
    EXPECT_EQ(OV::CurrentPhase(), GamePhase::Running);
    // Without autoplay, the one active player is the person at this game.
    EXPECT_EQ(PlayerManager::ActivePlayerCount(), 1);
    EXPECT_EQ(GameManager::Room().MatchType, MatchType::Stage);
    // The choice gives the map as "First Jumps", while the room holds its id.
    EXPECT_EQ(GameManager::Room().MapDocId, "Prologue-01");
}

TEST(PlayMatch, ThrowsIfTheMatchHangs) {
    GameInstance instance;
    const GameInstance::Scope scope(instance);
    Time().Drive({});
    DataManager::Load();
    const auto match = PlayMatch({.Autoplay = true});
    while (!*OV::GamePhaseManager) RunFrame(1. / 60);
    // Without its phase manager the match can't reach a result. The loop below ends only if the
    // match notices this and finishes by itself; Result then reports the error.
    NetworkRunner::Current()->Despawn(TestSession::Get<GamePhaseManager>()->NetObject());
    while (!match.Done()) RunFrame(1. / 60);
    EXPECT_THROW(match.Result(), std::runtime_error);
}

// This happens when the player closes the window. Destroying the fireball must not create its explosion.
TEST(PlayMatch, CanBeDestroyedWhileAProjectileFlies) {
    GameInstance instance;
    const GameInstance::Scope scope(instance);
    Time().Drive({});
    DataManager::Load();
    const auto match = PlayMatch({.Autoplay = true});
    while (OV::CurrentPhase() != GamePhase::Running) RunFrame(1. / 60);
    const SkillData& fireball = DataManager::Skills[20002];
    // There is a living runner to ask for only because the loop above waited for the Running
    // phase.
    const OVHeroController* hero = AgentManager::GetFirstAliveAgent();
    EXPECT_TRUE(SpawnEffect(DataManager::EffectData[fireball.EffectIds[0]],
        {.Owner = hero->GetPlayerRef(), .Root = &hero->Object(), .Skill = &fireball}));
    // The fireball flies for one frame. Then the locals are destroyed in reverse order: the match
    // first, while the scope and the game instance still exist.
    RunFrame(1. / 60);
}

// The client joins late, and the server disappears during the race.
TEST(PlayMatch, WaitsForMorePlayersAndThrowsIfTheServerIsGone) {
    // The game holds the task, because the match must outlive the call that starts it and its
    // result is read at the very end.
    struct Game final : TestGame {
        Task<std::vector<InactivePlayer>> Match;
    };
    TestGames<Game> games({.Delay = 0.05});
    const auto join = [&](int number, SessionMode mode) {
        Game& game = games.Add();
        game.On([&] { game.Match = PlayMatch({.Autoplay = true}, mode, games.CreateTransport(number)); });
    };
    // Advances all games and returns the scene of the game added last: the server's at first, the
    // client's once it has joined.
    const auto run = [&](int seconds) {
        games.RunFrames(seconds * 60);
        return games[games.Count() - 1].On(GameSceneManager::CurrentSceneType);
    };
    join(0, SessionMode::Server);
    // The server plays alone for 40 seconds, so the client finds a race under way.
    run(40);
    join(1, SessionMode::Client);
    // After 15 seconds the client still waits in the lobby; after 30 it is in a race.
    EXPECT_EQ(run(15), SceneType::GAME_LOBBY);
    EXPECT_EQ(run(15), SceneType::IN_GAME);
    // The client keeps its index 1 and gets a second to notice that the server is gone.
    games.Quit(0);
    run(1);
    EXPECT_THROW(games[1].Match.Result(), SessionEnded);
}

TEST(PlayMatch, RejectsInvalidOptions) {
    const struct {
        std::vector<std::string> arguments;
        const char* problem;
    } cases[] = {
        {{"--map", "Atlantis"}, "There is no map 'Atlantis', but"},
        {{"--mode", "Chess"}, "There is no map for the mode 'Chess', but for 'Main' 'TimeAttack'"},
        {{"--hero", "Nobody"}, "There is no hero 'Nobody', but"},
        {{"--seed", "x"}, "'x' is no seed"},
        {{"--host", "many"}, "'many' is no port"},
        {{"--join", "localhost"}, "'localhost' has no port"},
        {{"--join", "localhost:70x"}, "'localhost:70x' has no port"},
        {{"--join", "localhost:99999"}, "'99999' is no port"},
        {{"--join", "localhost:7000", "--host", "7000"}, "--host and --join don't go together"},
    };
    GameInstance instance;
    const GameInstance::Scope scope(instance);
    DataManager::Load();
    // A copy, so that TakeOptions gets a vector it may change although the cases are const.
    for (auto c : cases) {
        try {
            // The error may come from reading the options, from starting the match or from asking
            // for its result; all three end in the same handler.
            PlayMatch(MatchChoice::TakeOptions(c.arguments)).Result();
            ADD_FAILURE() << c.problem;
        } catch (const std::runtime_error& error) {
            // Position 0 means that the message starts with the expected text. What follows, such
            // as the list of maps after "but", is left open.
            EXPECT_EQ(std::string(error.what()).find(c.problem), 0u) << error.what();
        }
    }
}

TEST(PlayMatch, ListsHeroesAndSkinsIfThereIsNoSuchHero) {
    GameInstance instance;
    const GameInstance::Scope scope(instance);
    DataManager::Load();
    // Stays empty if FindSkin doesn't throw, and then the search for the names fails.
    std::string message;
    try {
        FindSkin("Nobody");
    } catch (const std::runtime_error& error) {
        message = error.what();
    }
    for (const char* name : {"'Dozavi'", "'Golden Fleece'"})
        EXPECT_NE(message.find(name), message.npos) << message;
}

}  // namespace
}  // namespace Orvanta
