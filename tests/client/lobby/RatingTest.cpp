/*
 * Checks how ratings, tiers and the battle pass become what the lobby shows. The tests of the
 * board and of progress feed small data sets to one function and compare the result. The tests of
 * new tiers post account changes on the event bus and then read a flag of the popup, which
 * outlasts a single event, so the order of their posts matters.
 */
#include <gtest/gtest.h>

#include "account/UserDataManager.h"
#include "core/GameInstance.h"
#include "core/Text.h"
#include "data/DataManager.h"
#include "data/progression/BattlePassData.h"
#include "events/EventBus.h"
#include "lobby/pass/BattlePassIndicator.h"
#include "lobby/rankings/RankLeaderboardSlotData.h"
#include "lobby/tiers/MMRTierInfoPageUI.h"
#include "lobby/tiers/MmrTierIncreasePopupUI.h"
#include "race/PlayRace.h"

namespace Orvanta {
namespace {

class Rating : public testing::Test {
    GameInstance _instance;
    // The scope refers to the instance, so it has to be declared after it. Both exist before the
    // constructor loads the data.
    GameInstance::Scope _scope{_instance};

protected:
    Rating() { DataManager::Load(); }
};

// A board is written as "A1500 B1500 Cx": the players and their ratings, where x is an unranked player.
TEST_F(Rating, PlacesPlayersOnTheBoard) {
    // Equal ratings share a rank and the next one skips ahead, as in 1, 1, 3. Adding the player
    // doesn't make the board longer: M1400 pushes C1400 out of a list of three, and M1300 behind a
    // list of two isn't shown.
    const struct {
        const char* board;
        const char* me;
        int64_t myRank;
        const char* shown;
    } cases[] = {
        {"", "M1500", 1, ""},
        {"B1500 A1500 C1400", "C1400", 3, "1A 1B 3C"},
        {"A1500 M1500 C1400", "M1500", 1, "1M 1A 3C"},  // the own entry comes first among equals
        {"B1500 Ax C1200", "C1200", 3, "1B 3C -A"},
        {"A1500 B1400 C1400", "M1400", 2, "1A 2M 2B"},  // the player isn't in the list that the backend sent
        {"A1500 B1400", "M1300", 3, "1A 2B"},
        {"A1500 Bx Cx", "Mx", 0, "1A -M -B"},
        {"A1500 B1400", "Mx", 0, "1A 2B"},
    };
    const auto isRanked = [](std::string_view player) { return !player.ends_with('x'); };
    const auto ratingOf = [&](const std::string& player) {
        // std::stof would throw on the "x" of an unranked player.
        return isRanked(player) ? std::stof(player.substr(1)) : 0;
    };
    for (const auto& c : cases) {
        frontend::GetMmrLeaderboardResponse board;
        board.set_myrank(c.myRank);
        for (const std::string& player : Split(c.board, " ")) {
            // An empty piece would count as ranked, and ratingOf would throw on it.
            if (player.empty()) continue;
            commons::MmrLeaderboardEntry& entry = *board.add_leaderboard();
            entry.set_userid(player.substr(0, 1));
            entry.set_runnertag(player.substr(0, 1));
            entry.set_ranked(isRanked(player));
            entry.set_mmr(ratingOf(player));
        }
        UserData me;
        me.UserId = me.RunnerTag = std::string(c.me).substr(0, 1);
        me.Ranked = isRanked(c.me);
        me.Mmr = ratingOf(c.me);
        std::string shown;
        for (const RankLeaderboardSlotData& row : SortLeaderboardEntries(board, me))
            shown += Format(row.Rank > 0 ? " {0}{1}" : " -{1}", row.Rank, row.LeaderboardEntry.userid());
        // Each row starts with a blank, and the first one is cut off. A plain substr(1) would
        // throw when there are no rows.
        EXPECT_EQ(shown.substr(std::min<size_t>(1, shown.size())), c.shown) << c.board << " for " << c.me;
    }
}

TEST_F(Rating, AnnouncesANewTier) {
    const auto player = [](const char* id, float mmr, bool ranked = true) {
        UserData data;
        data.UserId = id;
        data.Ranked = ranked;
        data.Mmr = mmr;
        return data;
    };
    // These cases share the flag and must stay in this order. Falling from 8 to 6 keeps the
    // announcement that is still pending, while falling from 90 to 70 raises none. Becoming ranked
    // counts as a new tier even though the number falls from 90 to 70.
    const struct {
        const char* what;
        UserData before, now;
        bool isAnnounced;
    } cases[] = {
        {"a bit better", player("kim", 1), player("kim", 2), false},
        {"the next step", player("kim", 6), player("kim", 8), true},
        {"back again, before the announcement", player("kim", 8), player("kim", 6), true},
        {"another player", player("kim", 8), player("lea", 90), false},
        {"worse", player("lea", 90), player("lea", 70), false},
        {"better, but unranked", player("lea", 6, false), player("lea", 90, false), false},
        {"the first tier", player("lea", 90, false), player("lea", 70), true},
    };
    for (const auto& c : cases) {
        Post(UserDataSyncEvent{&c.before, &c.now});
        EXPECT_EQ(*MmrTierIncreasePopupUI::IsMmrIncreased, c.isAnnounced) << c.what;
    }
}

TEST_F(Rating, AnnouncesANewTierOnlyOnTheDeviceThatRaced) {
    const auto after = [](int races, float mmr) {
        UserData kim;
        kim.UserId = "kim";
        kim.Ranked = true;
        kim.Mmr = mmr;
        kim.LifetimePlayData[MissionType::MatchCount] = {{.MeasureValue = races}};
        return kim;
    };
    // The first sync raises the races from 4 to 5 without a race having been chosen here.
    const UserData before = after(4, 6), now = after(5, 8), later = after(6, 90);
    Post(UserDataSyncEvent{&before, &now});
    EXPECT_FALSE(*MmrTierIncreasePopupUI::IsMmrIncreased)
        << "a tier from a race on another device shouldn't be announced";
    // The account stands at 5 races when the race is chosen, and the next sync brings the sixth,
    // so that tier was won on this device.
    UserDataManager::Instance().UserData = now;
    Post(RaceChosenEvent{MatchType::Matchmake, ""});
    Post(UserDataSyncEvent{&now, &later});
    EXPECT_TRUE(*MmrTierIncreasePopupUI::IsMmrIncreased);
}

TEST_F(Rating, ShowsTheProgressWithinATier) {
    MmrTierData low, high;
    low.OrdinalMin = 0;
    low.OrdinalMax = 10;
    high.OrdinalMin = 10;
    high.OrdinalMax = 20;
    // Both tiers form one range: 280 trophies from 3000 on cover the ordinals 0 to 20, so 3070
    // gives 70 / 280 = 0.25. Values outside end at 0 or 1.
    const struct {
        int trophies;
        float progress;
    } cases[] = {{2000, 0}, {3000, 0}, {3070, 0.25f}, {3140, 0.5f}, {3210, 0.75f}, {3280, 1}, {9000, 1}};
    for (const auto& c : cases)
        EXPECT_FLOAT_EQ(MMRTierInfoPageUI::Progress({&low, &high}, c.trophies), c.progress) << c.trophies;
}

TEST_F(Rating, ShowsTheProgressOfTheBattlePass) {
    auto steps = std::remove_cvref_t<decltype(*DataManager::BattlePassData)>();
    for (const int level : {1, 2}) {
        BattlePassData step;
        step.TaskId = std::to_string(level);
        step.SeasonId = "spring";
        step.Level = level;
        step.RequireTotalPoints = level == 1 ? 100 : 250;
        step.RequireStepPoints = level == 1 ? 100 : 150;
        steps.Add(step);
    }
    DataManager::BattlePassData.Replace(steps);
    // Points count from the last step that was reached: 130 - 100 = 30 of the next 150. Behind the
    // last step, 260 - 250 + 2 * 150 = 310. A season without steps gives 0/0.
    const struct {
        const char* season;
        int points, overflows;
        const char* shown;
    } cases[] = {
        {"spring", 30, 0, "level 1: 0/0"},  // the first step hasn't been reached
        {"spring", 130, 0, "level 1: 30/150"},
        {"spring", 260, 2, "level 2: 310/150"},  // the last step repeats, and its reward was claimed twice
        {"winter", 130, 0, "level 1: 0/0"},
    };
    for (const auto& c : cases) {
        const BattlePassIndicator::Progress progress = BattlePassIndicator::GetProgress(
            {.SeasonId = c.season, .PassPoints = c.points, .OverflowRewardCount = c.overflows});
        EXPECT_EQ(
            Format("level {0}: {1}/{2}", progress.Level, progress.Points, progress.StepPoints), c.shown);
    }
}

}  // namespace
}  // namespace Orvanta
