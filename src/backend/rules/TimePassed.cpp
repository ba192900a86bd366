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

// Returns `count` plus `each` for every interval that has passed, up to the limit. A count that is above the
// limit, for example after a purchase, stays as it is.
int CountAfterRefill(int count, int each, int limit, minutes interval, Timestamp& next, Moment now) {
    interval = std::max(interval, minutes(1));
    if (IsTooFar(MomentOf(next), now, interval)) next = TimestampOf(now + interval);
    const Moment due = MomentOf(next);
    if (due > now) return count;
    if (due == Moment()) {  // a new account
        next = TimestampOf(now + interval);
        return std::max(count, limit);
    }
    const int64_t times = (now - due) / interval + 1;
    next = TimestampOf(due + times * interval);
    return std::max(count, int(std::min(count + times * each, int64_t(limit))));
}

void Refill(commons::UserState& state, Moment now) {
    const GameConfigValues& config = *DataManager::GameConfig;
    const SupplyConsts& supply = *DataManager::SupplyConsts;

    commons::UserData& userData = *state.mutable_userdata();
    userData.set_boxticket(CountAfterRefill(userData.boxticket(), 1, config.BoxTicketRefillCount,
        minutes(supply.BoxTicketMinutes), *state.mutable_boxticketstockrefilltime(), now));

    state.set_dailypuzzlelifecount(CountAfterRefill(state.dailypuzzlelifecount(), 1, supply.DailyPuzzleLives,
        minutes(supply.DailyPuzzleLifeMinutes), *state.mutable_dailypuzzleliferefilltime(), now));

    commons::BattlePass& pass = *state.mutable_battlepass();
    pass.set_points_in_stock(CountAfterRefill(pass.points_in_stock(), config.BattlePassRefillStockRecovery,
        config.BattlePassRefillStockLimit, minutes(supply.BattlePassStockMinutes),
        *pass.mutable_stock_refill_time(), now));
}

void BeginDay(commons::UserState& state, Moment tomorrow, Moment now) {
    MailUnclaimedRewards(state, "day", DailyTaskIds(state), now);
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

// If the system clock was set back, the sponsorship would make no progress until the clock reaches the old
// time.
void UpdateRoom(commons::UserState& state, Moment now) {
    if (MomentOf(state.room().performingsince()) > now)
        *state.mutable_room()->mutable_performingsince() = TimestampOf(now);
    UpdatePerformance(state, now);
}

}  // namespace

void ApplyTimePassed(commons::UserState& state, Moment now) {
    GiveBasics(state);
    BeginSeason(state, now);
    const std::chrono::sys_days tomorrow = std::chrono::floor<days>(now) + days(1);
    const auto isOver = [now](const Timestamp& end, days length) {
        return MomentOf(end) <= now || IsTooFar(MomentOf(end), now, length);
    };
    if (isOver(state.welcomeattendanceexpiration(), days(1))) BeginDay(state, tomorrow, now);
    ReplaceRemovedMissions(state);
    if (isOver(state.weeklymissionexpiration(), days(7)))
        BeginWeek(state, tomorrow + (std::chrono::Monday - std::chrono::weekday(tomorrow)), now);
    Refill(state, now);
    UpdateRoom(state, now);
    DeliverMail(state, now);
}

}  // namespace Orvanta::Backend
