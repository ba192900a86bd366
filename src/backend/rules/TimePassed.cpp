#include "rules/TimePassed.h"

#include "data/constants/GameConfigData.h"
#include "data/constants/SupplyConsts.h"
#include "data/progression/FreeTry.h"
#include "rules/BattlePass.h"
#include "rules/Collection.h"
#include "rules/Mailbox.h"
#include "rules/Missions.h"
#include "rules/Room.h"

namespace Orvanta::Backend {

namespace {

using google::protobuf::Timestamp;
using std::chrono::days;
using std::chrono::minutes;

// Returns whether `time` was set while the system clock was ahead, so that the player would wait too long.
// Tolerates one more interval: otherwise, the same day would begin twice when the clock is set back a little.
bool IsTooFar(Moment time, Moment now, minutes interval) {
    return time > now + 2 * interval;
}

// Something that the player gets regularly, until there are `Limit` of it.
struct Supply {
    int PerInterval = 1;
    int Limit = 0;
    minutes Interval{};
};

// Returns the count after all refills that were due. A count that is above the limit, for example after a
// purchase, stays as it is. Sets `nextRefill` to the time of the next refill.
int CountAfterRefills(int count, const Supply& supply, Timestamp& nextRefill, Moment now) {
    const minutes interval = std::max(supply.Interval, minutes(1));
    const Moment due = MomentOf(nextRefill);
    const bool isNewAccount = due == Moment();
    if (isNewAccount || IsTooFar(due, now, interval)) nextRefill = TimestampOf(now + interval);
    if (isNewAccount) return std::max(count, supply.Limit);
    if (due > now) return count;
    const int64_t refills = (now - due) / interval + 1;
    nextRefill = TimestampOf(due + refills * interval);
    const int64_t refilledCount = std::min(count + refills * supply.PerInterval, int64_t(supply.Limit));
    return std::max(count, int(refilledCount));
}

void Refill(commons::UserState& state, Moment now) {
    const GameConfigValues& config = *DataManager::GameConfig;
    const SupplyConsts& consts = *DataManager::SupplyConsts;

    commons::UserData& userData = *state.mutable_userdata();
    const Supply boxTickets{
        .Limit = config.BoxTicketRefillCount, .Interval = minutes(consts.BoxTicketMinutes)};
    userData.set_boxticket(
        CountAfterRefills(userData.boxticket(), boxTickets, *state.mutable_boxticketstockrefilltime(), now));

    const Supply puzzleLives{
        .Limit = consts.DailyPuzzleLives, .Interval = minutes(consts.DailyPuzzleLifeMinutes)};
    state.set_dailypuzzlelifecount(CountAfterRefills(
        state.dailypuzzlelifecount(), puzzleLives, *state.mutable_dailypuzzleliferefilltime(), now));

    commons::BattlePass& pass = *state.mutable_battlepass();
    const Supply passPoints{.PerInterval = config.BattlePassRefillStockRecovery,
        .Limit = config.BattlePassRefillStockLimit,
        .Interval = minutes(consts.BattlePassStockMinutes)};
    pass.set_points_in_stock(
        CountAfterRefills(pass.points_in_stock(), passPoints, *pass.mutable_stock_refill_time(), now));
}

void BeginDay(commons::UserState& state, Moment tomorrow, Moment now) {
    MailUnclaimedRewards(state, "day", DailyTaskIds(state), now);
    // Counts the days on which the player plays; 0 is the first one.
    state.set_welcomeattendancepoint(state.welcomeattendancepoint() + 1);
    *state.mutable_welcomeattendanceexpiration() = TimestampOf(tomorrow);
    DrawMissions(state, TimestampOf(tomorrow));
    state.mutable_claimabletasks()->erase(GetFreeTryTaskId(MatchType::DailyPuzzle));

    const int lives = DataManager::SupplyConsts->ChallengeLives;
    state.set_challengeeasylifecount(std::max(state.challengeeasylifecount(), lives));
    state.set_challengenormallifecount(std::max(state.challengenormallifecount(), lives));
    state.set_challengehardlifecount(std::max(state.challengehardlifecount(), lives));

    // This backend has no advertisements, so it never gives tickets for them and only postpones the refill.
    *state.mutable_dailypuzzlelifeadticketrefilltime() = TimestampOf(tomorrow);
    *state.mutable_challengeeasylifeadticketrefilltime() = TimestampOf(tomorrow);
    *state.mutable_challengenormallifeadticketrefilltime() = TimestampOf(tomorrow);
    *state.mutable_challengehardlifeadticketrefilltime() = TimestampOf(tomorrow);
}

void BeginWeek(commons::UserState& state, Moment nextWeek, Moment now) {
    MailUnclaimedRewards(state, "week", DataManager::GameConfig->WeeklyMissionTaskIds, now);
    *state.mutable_weeklymissionexpiration() = TimestampOf(nextWeek);
    state.set_weeklymissionpoint(0);
    for (const std::string& taskId : DataManager::GameConfig->WeeklyMissionTaskIds)
        state.mutable_claimabletasks()->erase(taskId);
}

void UpdateRoom(commons::UserState& state, Moment now) {
    // The system clock was set back. Without this, the sponsorship would make no progress until the clock
    // reaches the old time.
    if (MomentOf(state.room().performingsince()) > now)
        *state.mutable_room()->mutable_performingsince() = TimestampOf(now);
    UpdatePerformance(state, now);
}

}  // namespace

void ApplyTimePassed(commons::UserState& state, Moment now) {
    GiveBasics(state);
    UpdateSeason(state, now);
    const std::chrono::sys_days tomorrow = std::chrono::floor<days>(now) + days(1);
    const auto isOver = [now](const Timestamp& end, days length) {
        return MomentOf(end) <= now || IsTooFar(MomentOf(end), now, length);
    };
    if (isOver(state.welcomeattendanceexpiration(), days(1))) BeginDay(state, tomorrow, now);
    ReplaceRemovedMissions(state);
    const days untilMonday = std::chrono::Monday - std::chrono::weekday(tomorrow);
    if (isOver(state.weeklymissionexpiration(), days(7))) BeginWeek(state, tomorrow + untilMonday, now);
    Refill(state, now);
    UpdateRoom(state, now);
    DeliverMail(state, now);
}

}  // namespace Orvanta::Backend
