#pragma once

#include "lobby/tasks/DailyMissionListUI.h"
#include "lobby/tasks/TaskPageUI.h"
#include "lobby/tasks/WeeklyMissionListUI.h"

namespace Orvanta {

// What there is to do today, and what a whole week of it brings.
class MissionUI final : public TaskPageUI {
public:
    static bool HasClaimableReward();

private:
    void UpdateData() override;
    double TimeLeft() const override;
    void ShowRemainingTime(double left) const override;

    Ref<WeeklyMissionListUI> _weeklyMissionList;
    Ref<DailyMissionListUI> _dailyMissionList;
    BIND(_weeklyMissionList, _dailyMissionList)
};

}  // namespace Orvanta
