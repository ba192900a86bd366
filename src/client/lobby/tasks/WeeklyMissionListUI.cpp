/*
 * Shows the week's mission points as a currency counter with a bar and reward slots. Refresh
 * passes the displayed points on to the slots, so that text, bar and rewards agree on one number.
 */
#include "lobby/tasks/WeeklyMissionListUI.h"

#include <algorithm>

#include "account/UserDataManager.h"
#include "core/Text.h"
#include "data/constants/GameConfigData.h"
#include "data/localization/LocalizationManager.h"
#include "data/localization/TimeUtils.h"
#include "presentation/AtlasManager.h"

namespace Orvanta {

REGISTER_COMPONENT(WeeklyMissionListUI)

bool WeeklyMissionListUI::HasClaimableReward() {
    return std::ranges::any_of(DataManager::GameConfig->WeeklyMissionTaskIds,
        [](const std::string& taskId) { return UserDataManager::Instance().UserData.HasClaimable(taskId); });
}

void WeeklyMissionListUI::OnCreated() {
    _currency = Currency::WeeklyMissionPoint;
    _icon.Set(AtlasManager::GetSprite("icon/weekly_point"));
}

void WeeklyMissionListUI::Refresh() {
    const std::vector<int>& milestones = DataManager::GameConfig->WeeklyMissionMilestones;
    const int points = AmountToShow();  // includes new points only when their icons have flown here
    // The last milestone is the full length of the bar, so the list must be in ascending order.
    // With milestones 10, 20 and 40, 30 points give "30/40" and a bar value of 0.75.
    const int pointsOfLastMilestone = milestones.empty() ? 0 : milestones.back();
    _txtCompletedCount.Set(Format("{0}/{1}", points, pointsOfLastMilestone));
    // The minimum of 1 avoids a division by zero when there are no milestones.
    _missionPointBar.SetValue(float(points) / float(std::max(pointsOfLastMilestone, 1)));
    // Slots without a milestone are hidden, and milestones beyond the number of slots aren't
    // shown.
    for (size_t i = 0; i < _rewardsSlotList.size(); ++i) {
        const bool hasMilestone = i < milestones.size();
        _rewardsSlotList[i]->Self().SetActive(hasMilestone);
        if (hasMilestone) _rewardsSlotList[i]->UpdateData(i, points);
    }
}

void WeeklyMissionListUI::ShowResetTime(double secondsLeft) const {
    _txtResetTime.Set(
        Format(LocalizationManager::Get(LocalizationKey::BATTLE_PASS_UI_WEEKLY_POINTS_REMAINING_TIME),
            TimeUtils::CountdownText(secondsLeft)));
}

}  // namespace Orvanta
