#include "lobby/tasks/MissionUI.h"

#include "account/UserDataManager.h"

namespace Orvanta {

REGISTER_COMPONENT(MissionUI)

static double SecondsUntil(DateTime moment) {
    return moment.SecondsSince(Time().UtcNow());
}
static double DayLeft() {
    return SecondsUntil(UserDataManager::Instance().UserData.AllDailyMissions.front().Expiration);
}
static double WeekLeft() {
    return SecondsUntil(UserDataManager::Instance().UserData.WeeklyMissionExpiration);
}

bool MissionUI::HasClaimableReward() {
    return WeeklyMissionListUI::HasClaimableReward() || DailyMissionListUI::HasClaimableReward();
}

void MissionUI::UpdateData() {
    _weeklyMissionList->Refresh();
    _dailyMissionList->UpdateData();
}

double MissionUI::TimeLeft() const {
    return std::min(DayLeft(), WeekLeft());
}

void MissionUI::ShowRemainingTime(double /*left*/) const {
    _weeklyMissionList->ShowResetTime(WeekLeft());
    _dailyMissionList->ShowResetTime(DayLeft());
}

}  // namespace Orvanta
