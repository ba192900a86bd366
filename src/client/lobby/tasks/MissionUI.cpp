/*
 * Puts the daily and the weekly missions on one page of the tasks window. UpdateData refreshes
 * both lists, and a single countdown runs to the earlier of their two resets.
 */
#include "lobby/tasks/MissionUI.h"

#include "account/UserDataManager.h"

namespace Orvanta {

REGISTER_COMPONENT(MissionUI)

static double SecondsUntilNextDailyMissions() {
    return Time().SecondsUntil(UserDataManager::Instance().UserData.AllDailyMissions.front().Expiration);
}
static double SecondsUntilNextWeeklyMissions() {
    return Time().SecondsUntil(UserDataManager::Instance().UserData.WeeklyMissionExpiration);
}

bool MissionUI::HasClaimableReward() {
    return WeeklyMissionListUI::HasClaimableReward() || DailyMissionListUI::HasClaimableReward();
}

void MissionUI::UpdateData() {
    _weeklyMissionList->Refresh();
    _dailyMissionList->UpdateData();
}

double MissionUI::SecondsLeft() const {
    return std::min(SecondsUntilNextDailyMissions(), SecondsUntilNextWeeklyMissions());
}

// The parameter is ignored because it holds only the smaller of the two times, while each list
// shows its own.
void MissionUI::ShowRemainingTime(double /*secondsLeft*/) const {
    _weeklyMissionList->ShowResetTime(SecondsUntilNextWeeklyMissions());
    _dailyMissionList->ShowResetTime(SecondsUntilNextDailyMissions());
}

}  // namespace Orvanta
