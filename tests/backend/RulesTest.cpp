/*
 * Checks the backend's rules on an account's state, mostly by calling the rule functions directly
 * instead of going through a dispatcher. The fixture loads the game's tables and brings a new
 * account to a fixed Monday. Tests then change the state or move the time with AdvanceTo, which
 * applies the time passed before it unlocks rewards, and read the claim states, counters and
 * balances. Since the state is kept within a test, the order of its steps and table rows often
 * matters.
 */
#include <google/protobuf/timestamp.pb.h>
#include <gtest/gtest.h>

#include <set>

#include "RunScores.h"
#include "calls/Map.h"
#include "core/GameInstance.h"
#include "data/DataManager.h"
#include "data/constants/GameConfigData.h"
#include "data/constants/SupplyConsts.h"
#include "data/heroes/HeroData.h"
#include "data/progression/AccountLevelData.h"
#include "data/progression/BattlePassData.h"
#include "data/progression/MissionData.h"
#include "data/rewards/ContentDetailData.h"
#include "data/rewards/RewardData.h"
#include "rules/BattlePass.h"
#include "rules/ClaimStates.h"
#include "rules/Collection.h"
#include "rules/Missions.h"
#include "rules/Names.h"
#include "rules/Progress.h"
#include "rules/RecentEvents.h"
#include "rules/Rewards.h"
#include "rules/TimePassed.h"
#include "rules/maps/Maps.h"
#include "server/CallHandler.h"
#include "store/Database.h"
#include "support/FreshFolder.h"

// These tests use the game's own tables, so a change to the tables can make them fail.

namespace Orvanta::Backend {
namespace {

using namespace std::chrono_literals;
using commons::UserState;
using google::protobuf::Message;
using google::protobuf::Timestamp;
using std::chrono::days;

// 9:00 on a Monday, so adding 6 days still gives the same week and adding 7 days gives the next.
// The following midnight is 15 hours away.
const Moment monday = std::chrono::sys_days(std::chrono::year(2030) / 1 / 7) + 9h;

TEST(RecentEvents, ExpireEvenIfTheClockIsSetBack) {
    RecentEvents events;
    // The event is recorded while the clock is 300 days ahead. Once the clock is back, the event
    // must count as happening now and expire ten minutes later, not after 300 days.
    events.Add("Kim", monday + days(300));
    EXPECT_EQ(events.CountWithin(10min, monday, "Kim"), 1);
    EXPECT_EQ(events.CountWithin(10min, monday + 9min, "Lee"), 0);
    EXPECT_EQ(events.CountWithin(10min, monday + 9min, "Kim"), 1);
    // An event that is exactly as old as the window no longer counts. Without a name, the events
    // of all names are counted.
    EXPECT_EQ(events.CountWithin(10min, monday + 10min), 0);
}

class BackendRules : public testing::Test {
protected:
    GameInstance instance;
    // Declared after the instance it refers to, so that it is created later and destroyed earlier.
    GameInstance::Scope scope{instance};
    UserState state;

    BackendRules() {
        DataManager::Load();
        // The first AdvanceTo counts as a day of attendance and raises this to 0, the value of a
        // player's first day.
        state.set_welcomeattendancepoint(-1);
        AdvanceTo(monday);
    }
    // Applies what changes until this time, and unlocks the rewards that are due.
    void AdvanceTo(Moment now) {
        // The order matters: rewards must be unlocked from the missions and points that are valid
        // at the new time.
        ApplyTimePassed(state, now);
        UnlockRewards(state);
    }
    // The member hides the free function of the same name, so the call has to name the namespace.
    int ClaimStateOf(const std::string& taskId) const { return Backend::ClaimStateOf(state, taskId); }
};

// Collects all times in the message and its submessages.
void CollectTimes(const Message& message, std::vector<Moment>& times) {
    // A letter also says when it was sent, which needn't be in the future.
    if (const auto* mail = dynamic_cast<const commons::Mail*>(&message))
        return times.push_back(MomentOf(mail->expiration()));
    if (const auto* time = dynamic_cast<const Timestamp*>(&message)) return times.push_back(MomentOf(*time));
    // ListFields returns only the fields that are set, so a time that was never set isn't
    // collected.
    std::vector<const google::protobuf::FieldDescriptor*> fields;
    message.GetReflection()->ListFields(message, &fields);
    for (const auto* field : fields) {
        // Plain values can't contain a time. Map fields are skipped too, so times inside them
        // would go unnoticed.
        if (field->cpp_type() != field->CPPTYPE_MESSAGE || field->is_map()) continue;
        if (!field->is_repeated()) CollectTimes(message.GetReflection()->GetMessage(message, field), times);
        for (int i = 0; field->is_repeated() && i < message.GetReflection()->FieldSize(message, field); ++i)
            CollectTimes(message.GetReflection()->GetRepeatedMessage(message, field, i), times);
    }
}

// The client calls the backend again when one of these times has passed.
TEST_F(BackendRules, AllTimesOfAnAccountLieInTheFuture) {
    // Each offset counts from Monday, not from the previous step, but the account keeps its state
    // from step to step. The last step is a return after more than a year.
    for (const auto passed : {0s, 1s, 59s, 3600s, 86400s, 7 * 86400s, 400 * 86400s}) {
        const Moment now = monday + passed;
        AdvanceTo(now);
        std::vector<Moment> times;
        CollectTimes(state, times);
        // Without this minimum, the loop below would also pass if no times were found.
        EXPECT_GE(times.size(), 19u);
        for (const Moment time : times) EXPECT_GT(time, now);
    }
}

TEST_F(BackendRules, DailyAndWeeklyMissionsRestartWhenThePlayerReturns) {
    const struct {
        int Day, Attendance;
        // Attendance grows by one per day with a visit, however many days lie between: day 6
        // follows day 1 and adds only one. Day 20 is the Sunday of the third week, so a new week
        // has begun since day 7. The second visit on day 20 must change nothing.
        bool IsNewWeek;
    } visits[] = {{0, 0, false}, {1, 1, false}, {6, 2, false}, {7, 3, true}, {20, 4, true}, {20, 4, false}};
    for (const auto& visit : visits) {
        // Points are set before each visit, so they are 0 afterwards only if the visit began a new
        // week.
        state.set_weeklymissionpoint(50);
        AdvanceTo(monday + days(visit.Day));
        EXPECT_EQ(state.welcomeattendancepoint(), visit.Attendance) << visit.Day;
        EXPECT_EQ(state.weeklymissionpoint() == 0, visit.IsNewWeek) << visit.Day;
    }
    // Attendance starts at 0, so the value 4 reached above means the fifth day.
    EXPECT_GT(ClaimStateOf("welcome_5"), 0);
    EXPECT_EQ(ClaimStateOf("welcome_6"), NotAchieved);
}

// Otherwise, times that were set while the clock was ahead would only be reached years later.
TEST_F(BackendRules, TimesAreCorrectedAfterTheClockWasFarAhead) {
    // This moves the account's times about eleven years ahead. The second call must bring them all
    // back, including those that don't look overdue because they lie in the future.
    AdvanceTo(monday + 4000 * days(1));
    AdvanceTo(monday);
    std::vector<Moment> times;
    CollectTimes(state, times);
    constexpr auto maxLifetime = days(30);  // that of letters
    for (const Moment time : times) EXPECT_LE(time, monday + maxLifetime);
}

// A player can still be running the previous day's puzzle at midnight.
TEST_F(BackendRules, APuzzleThatWasBegunBeforeMidnightCanBeFinished) {
    // Rounding down to whole days gives Monday 0:00, so this is the midnight between Monday and
    // Tuesday.
    const Moment midnight = std::chrono::floor<days>(monday) + days(1);
    Database store(FreshFolder() + "/accounts.db");
    state.mutable_userdata()->set_userid("kim");
    store.Run("INSERT INTO account (id) VALUES ('kim')");

    frontend::PostSingleModeRecordRequest run;
    // One second before midnight selects Monday's puzzle. All posts below send this id, even those
    // after midnight.
    run.set_docid(PuzzleOfTheDay(midnight - 1s).docid());
    run.set_matchtype("DailyPuzzle");
    // Calls the handler directly with a time of the test's choice. The run is captured by
    // reference, so the posts differ only in score and time.
    const auto post = [&](float score, Moment now) {
        run.set_score(score);
        Account account{state, now, store};
        frontend::PostSingleModeRecordResponse response;
        response.ParseFromString(
            (*CallHandler::Find(Calls::Map::PostSingleModeRecord.Path))(account, run.SerializeAsString()));
        return response.map();
    };
    // A post with ScoreAtStart marks the beginning of a run, and the next post its end. The two
    // together count as one challenge.
    post(ScoreAtStart, midnight - 60s);
    const commons::MapEntry map = post(120, midnight + 60s);
    EXPECT_EQ(map.myentry().score(), 120);
    EXPECT_EQ(map.challenges(), 1u);
    // The result belongs to the day of the puzzle, although it arrived a minute after that day
    // ended.
    EXPECT_LT(map.myentry().entrydate().seconds(), midnight.time_since_epoch().count());
    // After midnight, the old puzzle can be finished but not begun. A whole day later, finishing
    // it is refused too.
    EXPECT_THROW(post(ScoreAtStart, midnight + 60s), Refusal);
    EXPECT_THROW(post(120, midnight + days(1)), Refusal);
}

TEST_F(BackendRules, BoxTicketsAreRefilledUpToTheirLimit) {
    const auto interval = std::chrono::minutes(DataManager::SupplyConsts->BoxTicketMinutes);
    const int limit = DataManager::GameConfig->BoxTicketRefillCount;
    EXPECT_EQ(state.userdata().boxticket(), limit);
    // A refill stops at the limit, so five intervals add only one ticket to limit - 1. Tickets
    // above the limit, such as bought ones, are neither added to nor taken away.
    const struct {
        int Tickets, Intervals, TicketsAfterwards;
    } cases[] = {{0, 0, 0}, {0, 1, 1}, {0, 2, 2}, {limit - 1, 5, limit}, {limit + 4, 5, limit + 4}};
    Moment now = monday + 1s;
    for (const auto& c : cases) {
        state.mutable_userdata()->set_boxticket(c.Tickets);
        // The time runs on through the cases, which end 0, 1, 3, 8 and 13 intervals after the
        // start. Intervals that passed in an earlier case must not be credited again.
        now += c.Intervals * interval;
        AdvanceTo(now);
        EXPECT_EQ(state.userdata().boxticket(), c.TicketsAfterwards)
            << c.Tickets << " tickets after " << c.Intervals << " intervals";
    }
}

TEST_F(BackendRules, EveryRewardCanBeGranted) {
    // All rewards go to the same account, so later ones may be replaced because the account
    // already has their content. Even then, each entry must have an amount above 0.
    for (const auto& [id, reward] : DataManager::RewardData) {
        Granted granted;
        ASSERT_NO_THROW(Grant(state, id, granted)) << id;
        // A loot box yields one entry per draw, any other reward a single entry.
        const bool isBox = DataManager::ContentData[reward.ContentId].ContentType == ContentType::LootBox;
        EXPECT_EQ(granted.size(), isBox ? DataManager::SupplyConsts->LootBoxDraws : 1) << id;
        for (const auto& entry : granted) EXPECT_GT(entry.amount(), 0) << id;
    }
}

// Runs are counted by the numbers of these enums, which the game and the protocol define separately.
TEST(MissionKinds, AreTheSameInTheGameAndInTheProtocol) {
    const auto expectSame = [](const auto& names, const google::protobuf::EnumDescriptor& protocol) {
        // Places each protocol name at the index of its number, so the comparison below checks
        // numbers as well as names. The numbers must run from 0 without gaps: with three values, a
        // number of 3 would make at() throw.
        std::vector<std::string_view> namesInProtocol(size_t(protocol.value_count()));
        for (int i = 0; i < protocol.value_count(); ++i)
            namesInProtocol.at(size_t(protocol.value(i)->number())) = protocol.value(i)->name();
        const auto end = std::ranges::find(names, "");
        EXPECT_EQ(std::vector(names.begin(), end), namesInProtocol) << protocol.full_name();
    };
    expectSame(EnumNames<MissionType>(), *commons::Mission::Type_descriptor());
    expectSame(EnumNames<MissionMergeType>(), *commons::Mission::Merge::Type_descriptor());
    expectSame(EnumNames<MissionMeasureType>(), *commons::Mission::Measure::Type_descriptor());
}

TEST_F(BackendRules, EnoughCardsUnlockARunner) {
    // The first call leaves the runner one card short. The second brings the total to cost + 2, of
    // which the cost is spent on unlocking, so two cards remain.
    const int cost = DataManager::Heroes[2].UnlockCardCost;
    GiveRunnerCards(state, 2, cost - 1);
    EXPECT_EQ(FindRunner(state, "2")->level(), 0);
    GiveRunnerCards(state, 2, 3);
    EXPECT_EQ(FindRunner(state, "2")->level(), 1);
    EXPECT_EQ(FindRunner(state, "2")->cardcount(), 2);
}

// The player buys the runner after collecting some of the runner's cards.
TEST_F(BackendRules, UnusedCardsOfABoughtRunnerAreReplacedByCoins) {
    // The four cards are too few to unlock the runner. When the reward brings the runner itself,
    // they are exchanged for one coin each.
    Granted granted;
    GiveRunnerCards(state, 2, 4);
    Grant(state, "runner_zivor", granted);
    EXPECT_EQ(FindRunner(state, "2")->level(), 1);
    EXPECT_EQ(FindRunner(state, "2")->cardcount(), 0);
    EXPECT_EQ(state.userdata().supercoin(), 4);
    EXPECT_EQ(granted[0].spare().amount(), 4) << "the response must name the number of replaced cards";
}

// An item needs no more cards at its highest level, or when the player has all cards to reach that level.
TEST_F(BackendRules, CardsThatAnItemDoesntNeedAreReplacedByGold) {
    GiveItem(state, 20011, 1);  // a rare item
    // Stays valid through the loop, because the rewards below are for this same item and add no
    // other item to the list.
    const auto item =
        std::ranges::find(*state.mutable_owneddeckitems(), 20011, &commons::DeckItemEntry::deckitemid);
    // From level 4, the highest level takes 30 cards: with 29 the three new cards are still kept,
    // with 30 they become 75 gold. At level 3, the 42 cards cover both remaining upgrades. Level 5
    // needs no cards at all.
    const struct {
        int Level, Cards, Gold;
    } cases[] = {{1, 0, 0}, {4, 29, 0}, {4, 30, 75}, {5, 0, 75}, {3, 42, 75}};
    // The reward of three cards for this item.
    const auto reward = std::ranges::find_if(*DataManager::RewardData,
        [](const auto& row) { return row.second.ContentId == 20011 && row.second.Amount == 3; });
    for (const auto& c : cases) {
        SCOPED_TRACE(Format("level {0} with {1} cards", c.Level, c.Cards));
        item->set_level(c.Level);
        item->set_count(c.Cards);
        state.mutable_userdata()->set_gold(0);
        // Has to be asked before Grant, which changes the number of cards and so possibly the
        // answer.
        EXPECT_EQ(IsReplaced(state, (*reward).first), c.Gold > 0);
        Granted granted;
        Grant(state, (*reward).first, granted);
        EXPECT_EQ(state.userdata().gold(), c.Gold);
        // The player gets either gold or cards, never both. With 29 cards at level 4, the count
        // becomes 32, more than the upgrade needs.
        EXPECT_EQ(item->count(), c.Gold ? c.Cards : c.Cards + 3);
    }
}

TEST_F(BackendRules, RewardsThatTheAccountHasAreReplaced) {
    constexpr int goldId = 90001, superCoinId = 90004;  // in ContentData.tsv
    // The order matters: the first grant of a runner or skin gives it to the account, and the
    // second is replaced. The second runner is worth 10 * 1 coins, the second skin 1 * 1000 gold.
    const struct {
        const char* reward;
        int contentId, amount, unitValue;  // the replacement; 0 if the reward itself is granted
    } cases[] = {
        {"runner_zivor", 0, 0, 0},
        {"runner_zivor", superCoinId, 10, 1},  // the player now has this runner
        {"skin_zivor_harbour", 0, 0, 0},
        {"skin_zivor_harbour", goldId, 1, 1000},
        {"gold_100", 0, 0, 0},
    };
    int gold = 0, coins = 0;
    for (const auto& c : cases) {
        Granted granted;
        Grant(state, c.reward, granted);
        EXPECT_EQ(granted[0].replacementcontentid(), c.contentId ? std::to_string(c.contentId) : "")
            << c.reward;
        // The response names the value of one unit, not the total: 1 for the runner, although the
        // account receives 10 coins.
        EXPECT_EQ(granted[0].replacementamount(), c.unitValue) << c.reward;
        (c.contentId == goldId ? gold : coins) += c.amount * c.unitValue;
    }
    // The 100 come from the last row, which is granted as it is and so isn't in the running total.
    EXPECT_EQ(state.userdata().gold(), gold + 100);
    EXPECT_EQ(state.userdata().supercoin(), coins);
    EXPECT_EQ(FindRunner(state, "2")->cardcount(), 0);
}

TEST_F(BackendRules, ExperienceAndPassPointsUnlockRewards) {
    EXPECT_EQ(ClaimStateOf("account_level_1"), NotAchieved)
        << "a new player must have no reward for level 1 yet";
    EXPECT_EQ(ClaimStateOf("mastery_dozavi_1"), NotAchieved);
    // Only the experience is set. UnlockRewards derives the level from it, and must also unlock
    // the rewards of levels that were skipped on the way from 1 to 3.
    state.mutable_userdata()->set_accountexp(DataManager::AccountLevelData[3].RequiredExp);
    state.mutable_battlepass()->set_pass_points(
        DataManager::BattlePassData["pass_1_vip_2"].RequireTotalPoints);
    UnlockRewards(state);
    EXPECT_EQ(state.userdata().accountlevel(), 3);
    EXPECT_EQ(ClaimStateOf("account_level_1"), 1);
    EXPECT_EQ(ClaimStateOf("account_level_3"), 3);
    EXPECT_EQ(ClaimStateOf("account_level_4"), NotAchieved);
    EXPECT_EQ(state.battlepass().level(), 2);
    EXPECT_GT(ClaimStateOf("pass_1_normal_1"), 0);
    // The points are enough for this reward, but it also needs a pass of the right type.
    EXPECT_EQ(ClaimStateOf("pass_1_vip_1"), NotAchieved);

    state.mutable_battlepass()->set_type("None");  // the client's BattlePassType orders None after VVIP
    UnlockRewards(state);
    EXPECT_EQ(ClaimStateOf("pass_1_vip_1"), NotAchieved);
    // The pass is upgraded after the points were earned. The VIP rewards of levels already reached
    // must then be unlocked, while those of VVIP stay locked.
    state.mutable_battlepass()->set_type("VIP");
    UnlockRewards(state);
    EXPECT_GT(ClaimStateOf("pass_1_vip_2"), 0);
    EXPECT_EQ(ClaimStateOf("pass_1_vvip_1"), NotAchieved);
}

// One measured value of a run in short form, from which RunWith builds the protocol's message.
struct Measurement {
    commons::Mission::Type Type;
    int Value;
    std::vector<std::pair<commons::Mission::Property::Type, int>> Properties;
};

commons::GamePlayData RunWith(const std::vector<Measurement>& measurements) {
    commons::GamePlayData run;
    for (const Measurement& measured : measurements) {
        // Keys and values are parallel lists: the key at an index gives the type of the records at
        // the same index. The property keys and values of a record are paired in the same way.
        run.add_keys(measured.Type);
        commons::MissionRecord& record = *run.add_values()->add_records();
        record.set_measuretype(commons::Mission::Measure::Count);
        record.set_measurevalue(measured.Value);
        for (const auto& [key, value] : measured.Properties) {
            record.add_propertykeys(key);
            record.add_propertyvalues(value);
        }
    }
    return run;
}

// Arguments for CountRun, which counts wins only if the run reaches the goal.
constexpr bool ReachesGoal = true, EndsBeforeGoal = false;

TEST_F(BackendRules, MissionsCountTheMeasurementsOfRuns) {
    using commons::Mission;
    // Returns -1 if the player doesn't have the mission, which differs from a mission without
    // progress.
    const auto progressOf = [this](const std::string& taskId) {
        for (const auto* missions : {&state.dailymissions(), &state.passmissions()})
            for (const commons::DailyMission& mission : *missions)
                if (mission.taskid() == taskId) return mission.record().measurevalue();
        return -1;
    };
    // Puts known missions in place of those the account was given. Only the ids change, so this
    // must happen before any progress is counted.
    const auto replaceMissions = [](auto& missions, const std::vector<std::string>& taskIds) {
        for (size_t i = 0; i < taskIds.size(); ++i) missions[int(i)].set_taskid(taskIds[i]);
    };
    replaceMissions(*state.mutable_dailymissions(),
        {"mission_boxes_5", "mission_stages_1", "mission_runs_3", "mission_items_5", "mission_not_last_1"});
    replaceMissions(*state.mutable_passmissions(),
        {"mission_hits_1", "mission_double_1", "mission_skill_5", "mission_damage_30", "mission_win_1"});
    // The same run is counted four times below, with different match types and endings, so any
    // difference in progress comes from these arguments.
    const auto run = RunWith(
        {{Mission::AcquireItemBox, 4, {}}, {Mission::ItemAttack, 1, {{Mission::Property::TargetCount, 3}}},
            {Mission::GameWin, 1, {}}, {Mission::MatchCount, 1, {{Mission::Property::Rank, 1}}}});
    // Boxes and hits count even if the run ends early, but the stage mission needs the goal. Four
    // boxes are one short of the five that the mission asks for.
    CountRun(state, run, MatchType::Stage, EndsBeforeGoal);
    UnlockRewards(state);
    EXPECT_EQ(progressOf("mission_boxes_5"), 4);
    EXPECT_EQ(progressOf("mission_hits_1"), 1);
    EXPECT_EQ(progressOf("mission_double_1"), 1) << "a hit on three targets must count as a double hit";
    EXPECT_EQ(progressOf("mission_stages_1"), 0) << "a run that ended before the goal must not count";
    EXPECT_EQ(ClaimStateOf("mission_boxes_5"), NotAchieved);

    // The second run brings the boxes to 8, which is enough. It was played alone, so its win and
    // first place still count for nothing.
    CountRun(state, run, MatchType::Stage, ReachesGoal);
    UnlockRewards(state);
    EXPECT_EQ(progressOf("mission_stages_1"), 1);
    EXPECT_EQ(progressOf("mission_win_1"), 0) << "a win without opponents must not count";
    EXPECT_EQ(progressOf("mission_not_last_1"), 0) << "a place without opponents must not count";
    EXPECT_EQ(ClaimStateOf("daily_puzzle"), NotAchieved);
    for (const std::string& id : ClaimIdsOf(state, "mission_boxes_5")) EXPECT_GT(ClaimStateOf(id), 0) << id;

    CountRun(state, run, MatchType::DailyPuzzle, ReachesGoal);
    // Only this run has opponents. The win mission therefore stands at 1, although four runs
    // reported a win.
    CountRun(state, run, MatchType::Matchmake, ReachesGoal);
    UnlockRewards(state);
    EXPECT_GT(ClaimStateOf("daily_puzzle"), 0);
    EXPECT_EQ(progressOf("mission_win_1"), 1);
    EXPECT_EQ(progressOf("mission_not_last_1"), 1);

    // This is mission_hits_1, the first pass mission set above. Its progress is now far beyond its
    // target, so only the type of the pass decides about the reward.
    state.mutable_passmissions(0)->mutable_record()->set_measurevalue(1000);
    for (const auto& [pass, isPaid] : {std::pair("Normal", false), {"VIP", true}}) {
        state.mutable_battlepass()->set_type(pass);
        UnlockRewards(state);
        for (const std::string& id : ClaimIdsOf(state, "mission_hits_1"))
            EXPECT_EQ(ClaimStateOf(id) > 0, isPaid) << pass;
    }

    // The ids are read now because the mission may be gone after the day changes.
    const auto ids = ClaimIdsOf(state, "mission_boxes_5");
    EXPECT_EQ(ids.size(), 2u);
    AdvanceTo(monday + days(1));
    // Progress is 0 if the mission was drawn again, and -1 if it wasn't.
    EXPECT_LE(progressOf("mission_boxes_5"), 0);  // the mission may not be among today's
    for (const std::string& id : ids) EXPECT_EQ(ClaimStateOf(id), NotAchieved) << id;
}

TEST_F(BackendRules, NoMissionIsRepeatedWithinTwoWeeks) {
    std::set<std::string> seen;
    for (int day = 0; day < 14; ++day) {
        // Visits fall on days 0, 2, 4 and so on up to 26. A choice that went round by calendar day
        // every 14 days would repeat itself from the eighth visit.
        AdvanceTo(monday + days(2 * day));  // the player skips every other day
        std::set<std::string> pictures;
        for (const auto* missions : {&state.dailymissions(), &state.passmissions()})
            for (const commons::DailyMission& mission : *missions) {
                EXPECT_TRUE(seen.insert(mission.taskid()).second) << mission.taskid();
                pictures.insert(DataManager::DailyMissionData[mission.taskid()].IconPath);
            }
        EXPECT_GE(pictures.size(), 7u) << "day " << day + 1 << " has too many missions of the same kind";
    }
    // 14 visits with five daily and five pass missions each, all different.
    EXPECT_EQ(seen.size(), 140u);
}

// An account may have missions from an older version of the table.
TEST_F(BackendRules, MissionsThatNoLongerExistAreReplacedAtOnce) {
    // The third daily mission and the fifth pass mission become unknown. The claim daily_mission_3
    // belongs to the former, as claims are numbered from 1 and the list from 0.
    commons::DailyMission* missions[] = {state.mutable_dailymissions(2), state.mutable_passmissions(4)};
    for (commons::DailyMission* mission : missions) {
        mission->set_taskid("mission_of_last_year");
        mission->mutable_record()->set_measurevalue(3);
    }
    (*state.mutable_claimabletasks())["daily_mission_3"] = 1;
    const std::string validMission = state.dailymissions(0).taskid();
    // Still the same Monday, so the daily renewal can't be what replaces the missions.
    AdvanceTo(monday + 1h);
    std::set<std::string> all;
    for (const auto* list : {&state.dailymissions(), &state.passmissions()})
        for (const commons::DailyMission& mission : *list) {
            EXPECT_TRUE(DataManager::DailyMissionData.Find(mission.taskid())) << mission.taskid();
            all.insert(mission.taskid());
        }
    // The replacements must differ from each other and from the missions that were kept.
    EXPECT_EQ(all.size(), 10u);
    EXPECT_EQ(state.dailymissions(0).taskid(), validMission);
    EXPECT_EQ(state.dailymissions(2).record().measurevalue(), 0);
    EXPECT_EQ(ClaimStateOf("daily_mission_3"), NotAchieved)
        << "the reward of the replaced mission must be removed";
}

TEST_F(BackendRules, RunsGivePassPointsWhileTheStockLasts) {
    const int perRun = DataManager::SupplyConsts->RunPassPoints;
    // A run moves points from the stock to the pass, but no more than the stock holds. With perRun
    // - 1 in stock, the pass gets just those and the stock ends at 0, not below.
    const struct {
        int InStock, LeftInStock, Points;
    } cases[] = {{2 * perRun, perRun, perRun}, {perRun - 1, 0, perRun - 1}, {0, 0, 0}};
    for (const auto& c : cases) {
        state.mutable_battlepass()->set_points_in_stock(c.InStock);
        state.mutable_battlepass()->set_pass_points(0);
        AddPassPointsForRun(state);
        EXPECT_EQ(state.battlepass().points_in_stock(), c.LeftInStock) << c.InStock;
        EXPECT_EQ(state.battlepass().pass_points(), c.Points) << c.InStock;
    }
}

// A player's card shows totals over all runs, filtered by these properties.
TEST_F(BackendRules, LifetimeDataAddsUpAllRuns) {
    using Property = commons::Mission::Property;
    const auto race = [](int hero, int match) {
        return RunWith(
            {{commons::Mission::MatchCount, 1, {{Property::GameMode, match}, {Property::Hero, hero}}}});
    };
    // Two of the four runs have the same properties and share one record with the value 2. The
    // others differ in hero or game mode, which makes three records in all.
    for (const auto& run : {race(3, 1), race(3, 1), race(4, 1), race(3, 4)})
        CountRun(state, run, MatchType::Stage, ReachesGoal);
    int allRuns = 0, matchedRunsWithHero3 = 0;
    for (const commons::MissionRecord& record : state.lifetimeplaydata().values(0).records()) {
        EXPECT_EQ(record.mergetype(), commons::Mission::Merge::Total);
        allRuns += record.measurevalue();
        // The properties are read by position: game mode first, then hero, in the order in which
        // race lists them.
        if (record.propertyvalues(0) == 1 && record.propertyvalues(1) == 3)
            matchedRunsWithHero3 += record.measurevalue();
    }
    EXPECT_EQ(allRuns, 4);
    EXPECT_EQ(matchedRunsWithHero3, 2);
    EXPECT_EQ(state.lifetimeplaydata().values(0).records_size(), 3);

    // The braces build a list of 100 copies of the hero property, with a different hero in each
    // run. Storing them all would take 100,000 keys and as many values of at least one byte each,
    // which is more than the limit below allows.
    for (int kind = 0; kind < 1000; ++kind)
        CountRun(state, RunWith({{commons::Mission::MatchCount, 1, {100, std::pair(Property::Hero, kind)}}}),
            MatchType::Stage, ReachesGoal);
    EXPECT_LT(state.ByteSizeLong(), 200'000u)
        << "made-up properties must not make the account grow without limit";
}

TEST(Names, WithInvisibleCharactersAreDetected) {
    // The last name contains a variation selector and a zero-width joiner, which are invisible
    // themselves but belong to the emoji. Rejecting all characters without a shape of their own
    // would forbid such names.
    for (const char* visible : {"", "Kim", "é 달리기", "❤️ 👩‍🚀"})
        EXPECT_FALSE(HasHiddenCharacters(visible)) << visible;
    // In order: a zero-width no-break space, a zero-width space inside a name, a mark that
    // reverses the direction of the text, and a Hangul filler that shows as blank.
    for (const char* hidden : {"\uFEFF", "K\u200Bim", "\u202EmiK", "\u3164"})
        EXPECT_TRUE(HasHiddenCharacters(hidden)) << hidden;
}

}  // namespace
}  // namespace Orvanta::Backend
