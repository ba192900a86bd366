#pragma once

#include "lobby/tasks/DailyMissionListUI.h"
#include "lobby/tasks/TaskPageUI.h"
#include "lobby/tasks/WeeklyMissionListUI.h"

namespace Orvanta {

// The missions of the day, and the rewards for the points of the week.
class MissionUI final : public TaskPageUI {
public:
    static bool HasClaimableReward();

private:
    void UpdateData() override;
    double SecondsLeft() const override;
    void ShowRemainingTime(double secondsLeft) const override;

    Ref<WeeklyMissionListUI> _weeklyMissionList;
    Ref<DailyMissionListUI> _dailyMissionList;
    BIND(_weeklyMissionList, _dailyMissionList)
};

}  // namespace Orvanta
