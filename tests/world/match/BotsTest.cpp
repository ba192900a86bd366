/*
 * Checks that bots can finish races, cross obstacles and be generated with suitable strength,
 * names and heroes. The race tests start a TestMatch with InGameSceneReady() and then advance it
 * in simulated seconds, reading positions, phases and rankings inside OnHost() or OnClient(). The
 * generator tests need no match: they create a GameInstance, load the data tables and ask
 * BotDataGenerator directly. Several of them set RulesRandom() to a fixed seed first, so that a
 * failure can be repeated.
 */
#include <gtest/gtest.h>

#include <cmath>
#include <map>
#include <set>

#include "agents/bots/BotDataGenerator.h"
#include "core/Random.h"
#include "core/Text.h"
#include "data/DataManager.h"
#include "match/GameModeManager.h"
#include "match/TestMatch.h"
#include "simulation/OV.h"
#include "simulation/movement/OVNetworkCharacterController.h"
#include "simulation/stats/StatsStorage.h"

namespace Orvanta {
namespace {

// Finds runners that are stuck. Jumping against a wall doesn't count as progress.
class StuckRunnerFinder {
public:
    void CheckProgress() {
        const bool areRunning = OV::CurrentPhase() == GamePhase::Running;
        for (const OVHeroController* runner : AgentManager::AllAgents()) {
            LastProgress& progress = _progressOf[runner->GetPlayerRef()];
            const Vector3 here = runner->Object().Position(), movement = here - progress.Place;
            // The distance is measured from the place of the last progress, not from the previous
            // second. A runner who covers one cell a second thus still counts as moving after
            // three seconds, when 3 exceeds 2.5. The larger limit for height keeps jumps on the
            // spot from counting.
            const bool hasMoved = std::abs(movement.x) > 2.5f || std::abs(movement.y) > 7;
            // Time outside the running phase resets the count, so runners waiting for the start
            // aren't reported.
            if (!areRunning || hasMoved) progress = {here, 0};
            // The count is 1 right after a reset, so it reaches 6 at the fifth check without
            // progress. Comparing with == reports a runner once for each place where he is stuck,
            // not again every second.
            if (++progress.Seconds == 6) StuckPlaces += Format("({0:F0}, {1:F0}) ", here.x, here.y);
        }
    }
    std::string StuckPlaces;  // the places where runners were stuck for 5 seconds

private:
    struct LastProgress {
        Vector3 Place;
        int Seconds = 0;
    };
    std::map<PlayerRef, LastProgress> _progressOf;
};

// Runs a match of bots and returns how many seconds it has taken, or 900 if it hangs.
int PlayToTheEnd(
    TestMatch& match, const std::function<void()>& everySecond = [] {}) {
    match.OnHost([] { GameModeManager::Instance().InGameSceneReady(); });
    int seconds = 0;
    // The phase is checked before each second, so everySecond also runs after the second in which
    // the match ends.
    while (seconds < 900 && match.OnHost(OV::CurrentPhase) != GamePhase::GameResult) {
        match.RunSeconds(1);
        ++seconds;
        match.OnHost(everySecond);
    }
    return seconds;
}

TEST(Bots, RaceOnEveryCircuitUntilOneHasWon) {
    for (const char* map : {"Harbour", "Market Day", "Toboggan Hill", "Canyon", "Clock Tower", "Toy Fort",
             "Gear Works", "Prank House"}) {
        TestMatch match({.Map = map});
        StuckRunnerFinder finder;
        const int seconds = PlayToTheEnd(match, [&] { finder.CheckProgress(); });
        EXPECT_LT(seconds, 900) << map;
        EXPECT_EQ(finder.StuckPlaces, "") << map << ": runners got stuck there";
        match.OnHost([&] {
            // The ranking puts the winner first. The runner in second place must have no lives
            // left, which shows that the race went on until one remained.
            const std::vector<InactivePlayer> ranking = PlayerManager::RankOrderedPlayers(ModeType::Main);
            EXPECT_GT(ranking.at(0).Life, 0) << map;
            EXPECT_EQ(ranking.at(1).Life, 0) << map;
            EXPECT_EQ(GameManager::Instance->Get()->RoundWinningPlayer(), ranking[0].PlayerRef) << map;
        });
    }
}

// Most maps that players build have no bot triggers.
TEST(Bots, JumpOverGapsWithoutBotTriggers) {
    // Both gaps are four cells wide. The second covers columns 32 to 35 of 60, counted from 0.
    // With the middle of the drawing at x = 0, the ground behind it starts at 36 - 30 = 6, the
    // limit checked below.
    TestMatch match({.Drawing = R"(
theme: 1
T: DeathBlock

map:
....S...1.....................2........................3....
###############....#############....########################
............................................................
............................................................
............................................................
............................................................
TTTTTTTTTTTTTTTTTTTTTTTTTTTTTTTTTTTTTTTTTTTTTTTTTTTTTTTTTTTT
)"});
    match.OnHost([] { GameModeManager::Instance().InGameSceneReady(); });
    while (match.OnHost(OV::CurrentPhase) != GamePhase::Running) match.RunSeconds(1);
    match.RunSeconds(4);
    match.OnHost([] {
        const OVHeroController* bot = AgentManager::Get(TestMatch::BotRef(0));
        ASSERT_TRUE(bot);
        EXPECT_GT(bot->Object().Position().x, 6) << "expected him behind the second gap";
    });
}

// Gecko gloves let a runner hold on to a wall.
TEST(Bots, ClimbOutOfAChimneyWithGeckoGloves) {
    TestMatch match({.Map = "Harbour"});
    match.OnHost([] { GameModeManager::Instance().InGameSceneReady(); });
    while (match.OnHost(OV::CurrentPhase) != GamePhase::Running) match.RunSeconds(1);
    // Looks the bot up again on each use, and has to be called inside OnHost().
    const auto bot = [] { return AgentManager::Get(TestMatch::BotRef(0)); };
    match.OnHost([&] {
        bot()->Stats().SetValue(StatType::Climbing, 1);
        bot()->UpdateStats();
        bot()->NetworkCC().Teleport({44, -6});
    });
    float highest = -100;
    for (int second = 0; second < 5; ++second) {
        match.RunSeconds(1);
        // Keeps the highest of five samples, because the bot may already be lower again at the
        // end. He starts at -6 and has to get above 0.
        highest = std::max(highest, match.OnHost([&] { return bot()->Object().Position().y; }));
    }
    EXPECT_GT(highest, 0) << "expected him to climb out";
}

TEST(Bots, HaveTheSameRankingOnAllPeersOverBadConnections) {
    TestMatch match({.Clients = 2, .Quality = {.Delay = 0.1, .Jitter = 0.02, .Loss = 0.1}});
    EXPECT_LT(PlayToTheEnd(match), 900);
    // Gives the clients time to receive the end of the match over the slow connection before the
    // rankings are compared.
    match.RunSeconds(1);
    // Runs on each peer with that peer's own data. Comparing the text covers the order, the lives
    // and the times to a thousandth of a second at once.
    const auto ranking = [] {
        std::string text;
        for (const InactivePlayer& player : PlayerManager::RankOrderedPlayers(ModeType::Main))
            text += Format("{0} lives {1} time {2:F3}\n", player.PlayerRef, player.Life, player.AliveTime);
        return text;
    };
    const std::string hostsRanking = match.OnHost(ranking);
    EXPECT_EQ(match.OnClient(0, ranking), hostsRanking);
    EXPECT_EQ(match.OnClient(1, ranking), hostsRanking);
}

TEST(Bots, AreAsStrongAsThePlayersTheyRaceAgainst) {
    GameInstance instance;
    const GameInstance::Scope scope(instance);
    DataManager::Load();
    RulesRandom() = Random(1);
    const auto from = [](TierType tier) { return DataManager::BotTiers[tier].MmrMin; };
    // The descending order shows whether bots are assigned by their place in this list: the third
    // bot must get the third seat.
    const PlayerRef seats[] = {PlayerRef::FromId(3), PlayerRef::FromId(2), PlayerRef::FromId(1)};
    // In unranked games the rating stays at 60 and the hero level alone raises the tier. In ranked
    // games the rating decides, and MmrMin belongs to its own tier: one point below that of
    // Amateur2 still gives Amateur1.
    const struct {
        bool ranked;
        float mmr;
        const char* first;
        float heroLevel = 1;
    } cases[] = {
        {false, 60, "bot-Novice-0"},
        {false, 60, "bot-SemiPro1-0", 2},
        {false, 60, "bot-LyrithDasher-0", 20},
        {true, from(TierType::Amateur2) - 1, "bot-Amateur1-0"},
        {true, from(TierType::SemiPro1), "bot-SemiPro1-0"},
        {true, from(TierType::LyrithDasher), "bot-LyrithDasher-0"},
    };
    for (const auto& c : cases) {
        BotDataGenerator::Instance().Reset();
        const std::vector<BotData> bots =
            BotDataGenerator::Instance().Get(c.ranked, {c.mmr, c.heroLevel}, seats);
        EXPECT_EQ(bots.at(0).UserId, c.first);
        EXPECT_EQ(bots[0].Ranked, c.ranked);
        std::set<std::string> names;
        std::set<int> heroes;
        for (const BotData& bot : bots) {
            names.insert(bot.PlayerName);
            heroes.insert(bot.HeroId);
        }
        EXPECT_EQ(names.size(), 3u) << c.first;
        EXPECT_EQ(heroes.size(), 3u) << c.first;
        EXPECT_EQ(bots[2].PlayerRef, seats[2]);
    }
}

TEST(Bots, OfTheLowestTiersHaveARatingNearTheOthers) {
    GameInstance instance;
    const GameInstance::Scope scope(instance);
    DataManager::Load();
    const PlayerRef seats[] = {PlayerRef::FromId(1)};
    constexpr float maxDifference = 12;
    for (const TierType tier : {TierType::Novice, TierType::Amateur1}) {
        // Both tiers give the same Amateur1 bot, whose rating must lie within 12 points of the
        // lower limit of Amateur2.
        const BotData bot = BotDataGenerator::Instance().Get(tier, {}, seats).at(0);
        EXPECT_EQ(bot.UserId, "bot-Amateur1-0");
        EXPECT_NEAR(bot.Mmr, DataManager::BotTiers[TierType::Amateur2].MmrMin, maxDifference);
    }
}

TEST(Bots, DontUseTheHeroesOfPlayers) {
    GameInstance instance;
    const GameInstance::Scope scope(instance);
    DataManager::Load();
    const PlayerRef seats[] = {PlayerRef::FromId(3), PlayerRef::FromId(2), PlayerRef::FromId(1)};
    for (uint64_t seed = 0; seed < 20; ++seed) {
        RulesRandom() = Random(seed);
        // Hero 2 is passed as taken. Twenty seeds with three bots each give 60 chances to pick it
        // by mistake.
        BotDataGenerator::Instance().Reset({2});
        for (const BotData& bot : BotDataGenerator::Instance().Get(false, {}, seats))
            EXPECT_NE(bot.HeroId, 2);
    }
}

// An empty table must cause an exception, not a crash.
TEST(Bots, CannotBeGeneratedWithoutNames) {
    GameInstance instance;
    const GameInstance::Scope scope(instance);
    DataManager::Load();
    DataManager::BotNicknames.Replace({});
    BotDataGenerator::Instance().Reset();
    const PlayerRef seats[] = {PlayerRef::FromId(1)};
    EXPECT_THROW(BotDataGenerator::Instance().Get(false, {}, seats), std::out_of_range);
}

// Each match has a bot of a high tier and one of a middle tier. The first bot is of the high tier in every
// second match.
TEST(Bots, OfABetterTierWin) {
    int wins = 0;
    for (int seed = 0; seed < 6; ++seed) {
        int number = 0;
        const auto prepareBot = [&](Bot& bot) {
            const PlayerRef seat[] = {bot.GetPlayerRef()};
            // Counts the bots as they are prepared. With an even seed the first one is better,
            // with an odd seed the second.
            const bool isBetter = number++ == seed % 2;
            const TierType tier = isBetter ? TierType::Pro3 : TierType::Amateur2;
            // Seeding again for each bot gives both the same sequence of random numbers, so the
            // tier is what sets them apart.
            RulesRandom() = Random(uint64_t(seed));
            BotData data = BotDataGenerator::Instance().Get(tier, {}, seat)[0];
            // These names replace the generated ones so that the winner can be recognized in the
            // ranking.
            data.PlayerName = isBetter ? "better" : "worse";
            bot.SetData(data);
        };
        TestMatch match({.Map = "Harbour", .Bots = 2, .PrepareBot = prepareBot});
        PlayToTheEnd(match);
        match.OnHost(
            [&] { wins += PlayerManager::RankOrderedPlayers(ModeType::Main).at(0).PlayerName == "better"; });
    }
    // One lost match is allowed. As each order of the bots is played three times, the better one
    // must win at least twice from either position.
    EXPECT_GE(wins, 5);
}

}  // namespace
}  // namespace Orvanta
