#include "rules/TimePassed.h"

#include "data/constants/GameConfigData.h"
#include "data/constants/SupplyConsts.h"
#include "rules/BattlePass.h"
#include "rules/Collection.h"
#include "rules/Mailbox.h"
#include "rules/Missions.h"
#include "rules/Room.h"
#include "rules/maps/SoloCounts.h"

namespace Orvanta::Backend {

namespace {

using google::protobuf::Timestamp;
using std::chrono::days;
using std::chrono::minutes;

// Returns whether the system clock must have been set back, because `dueTime` is too far in the future.
// `dueTime` is when the next day or refill is due, and `interval` is the usual time between two of them.
//
// Up to two intervals are allowed, so that small corrections of the clock have no effect. For example, if the
// clock is set back from 00:01 to 23:59, the day that has just begun ends in 24 hours and a minute. It must
// not begin again.
bool WasClockSetBack(Moment dueTime, Moment now, minutes interval) {
    return dueTime > now + 2 * interval;
}

// A supply of tickets, lives or points that is refilled regularly, up to `Limit`.
struct Supply {
    int PerInterval = 0;
    int Limit = 0;
    minutes Interval{};
};

// Returns the count after all refills that were due. A count that is above the limit, for example after a
// purchase, stays as it is. Sets `nextRefill` to the time of the next refill.
int CountAfterRefills(int count, const Supply& supply, Timestamp& nextRefill, Moment now) {
    const minutes interval = std::max(supply.Interval, minutes(1));
    const Moment dueTime = MomentOf(nextRefill);
    const bool isNewAccount = dueTime == Moment();
    if (isNewAccount) {  // begins with a full supply
        nextRefill = TimestampOf(now + interval);
        return std::max(count, supply.Limit);
    }
    if (dueTime > now) {
        if (WasClockSetBack(dueTime, now, interval)) nextRefill = TimestampOf(now + interval);
        return count;
    }
    const int64_t refills = 1 + (now - dueTime) / interval;  // one at `dueTime`, and those since then
    nextRefill = TimestampOf(dueTime + refills * interval);
    const int64_t refilledCount = std::min(count + refills * supply.PerInterval, int64_t(supply.Limit));
    return std::max(count, int(refilledCount));
}

void Refill(commons::UserState& state, Moment now) {
    const GameConfigValues& config = *DataManager::GameConfig;
    const SupplyConsts& consts = *DataManager::SupplyConsts;

    commons::UserData& userData = *state.mutable_userdata();
    // BoxTicketRefillCount is the number up to which tickets are refilled, one at a time.
    const Supply boxTickets{
        .PerInterval = 1, .Limit = config.BoxTicketRefillCount, .Interval = minutes(consts.BoxTicketMinutes)};
    userData.set_boxticket(
        CountAfterRefills(userData.boxticket(), boxTickets, *state.mutable_boxticketstockrefilltime(), now));

    const Supply puzzleLives{.PerInterval = 1,
        .Limit = consts.DailyPuzzleLives,
        .Interval = minutes(consts.DailyPuzzleLifeMinutes)};
    state.set_dailypuzzlelifecount(CountAfterRefills(
        state.dailypuzzlelifecount(), puzzleLives, *state.mutable_dailypuzzleliferefilltime(), now));

    // Runs earn points for the battle pass only until this stock is empty: see AddPassPointsForRun.
    commons::BattlePass& pass = *state.mutable_battlepass();
    const Supply earnablePassPoints{.PerInterval = config.BattlePassRefillStockRecovery,
        .Limit = config.BattlePassRefillStockLimit,
        .Interval = minutes(consts.BattlePassStockMinutes)};
    pass.set_points_in_stock(CountAfterRefills(
        pass.points_in_stock(), earnablePassPoints, *pass.mutable_stock_refill_time(), now));
}

// Sets the times at which clients expect new tickets for advertisements. This backend has no advertisements
// and gives no such tickets. But if one of these times were in the past, clients would synchronise again and
// again.
void SetAdTicketRefillTimes(commons::UserState& state, Moment time) {
    *state.mutable_dailypuzzlelifeadticketrefilltime() = TimestampOf(time);
    *state.mutable_challengeeasylifeadticketrefilltime() = TimestampOf(time);
    *state.mutable_challengenormallifeadticketrefilltime() = TimestampOf(time);
    *state.mutable_challengehardlifeadticketrefilltime() = TimestampOf(time);
}

void RefillChallengeLives(commons::UserState& state) {
    const int lives = DataManager::SupplyConsts->ChallengeLives;
    state.set_challengeeasylifecount(std::max(state.challengeeasylifecount(), lives));
    state.set_challengenormallifecount(std::max(state.challengenormallifecount(), lives));
    state.set_challengehardlifecount(std::max(state.challengehardlifecount(), lives));
}

// Begins the player's next day. The field `welcomeattendancepoint` counts only days on which the player
// plays, beginning with 0.
void BeginDay(commons::UserState& state, Moment tomorrow, Moment now) {
    MailUnclaimedRewards(state, "mail_unclaimed_day", DailyTaskIds(state), now);
    const int previousDay = state.welcomeattendancepoint();  // -1 in a new account
    state.set_welcomeattendancepoint(previousDay + 1);
    *state.mutable_welcomeattendanceexpiration() = TimestampOf(tomorrow);
    SetMissionsOfDay(state, TimestampOf(tomorrow));
    GiveFreeTry(state, MatchType::DailyPuzzle);  // each day has a new puzzle
    RefillChallengeLives(state);
    SetAdTicketRefillTimes(state, tomorrow);
}

void BeginWeek(commons::UserState& state, Moment nextWeek, Moment now) {
    MailUnclaimedRewards(state, "mail_unclaimed_week", DataManager::GameConfig->WeeklyMissionTaskIds, now);
    *state.mutable_weeklymissionexpiration() = TimestampOf(nextWeek);
    state.set_weeklymissionpoint(0);
    for (const std::string& taskId : DataManager::GameConfig->WeeklyMissionTaskIds)
        state.mutable_claimabletasks()->erase(taskId);
}

void UpdateRoom(commons::UserState& state, Moment now) {
    // After the system clock was set back, `performingsince` can be in the future. Until that time, the
    // sponsorship would make no progress, so the current time replaces it.
    if (MomentOf(state.room().performingsince()) > now)
        *state.mutable_room()->mutable_performingsince() = TimestampOf(now);
    UpdatePerformance(state, now);
}

}  // namespace

void ApplyTimePassed(commons::UserState& state, Moment now) {
    GiveMissingStarterContent(state);
    UpdateSeason(state, now);
    // Returns whether the player's current day or week is over. `end` is the stored time of its end. If that
    // is too far in the future, the system clock was set back. The day or week then counts as over too.
    const auto isOver = [now](const Timestamp& end, days length) {
        return MomentOf(end) <= now || WasClockSetBack(MomentOf(end), now, length);
    };
    constexpr days oneDay(1), oneWeek(7);
    const std::chrono::sys_days tomorrow = std::chrono::floor<days>(now) + oneDay;
    const days fromTomorrowToMonday = std::chrono::Monday - std::chrono::weekday(tomorrow);
    const std::chrono::sys_days nextMonday = tomorrow + fromTomorrowToMonday;
    const Timestamp& endOfDay = state.welcomeattendanceexpiration();  // set by BeginDay
    if (isOver(endOfDay, oneDay)) BeginDay(state, tomorrow, now);
    ReplaceRemovedMissions(state);
    if (isOver(state.weeklymissionexpiration(), oneWeek)) BeginWeek(state, nextMonday, now);
    Refill(state, now);
    UpdateRoom(state, now);
    DeliverMail(state, now);
}

}  // namespace Orvanta::Backend
