/*
 * Shows one weekly milestone reward and lets the player claim it. UpdateData fills the slot and
 * stores the task and reward ids, which a later click passes to ClaimTasks.
 */
#include "lobby/tasks/WeeklyMissionRewardSlotUI.h"

#include "account/UserDataManager.h"
#include "core/Text.h"
#include "data/constants/GameConfigData.h"
#include "data/rewards/RewardData.h"
#include "lobby/tasks/ClaimTasks.h"
#include "presentation/AtlasManager.h"

namespace Orvanta {

REGISTER_COMPONENT(WeeklyMissionRewardSlotUI)

void WeeklyMissionRewardSlotUI::OnCreated() {
    _btnReward.Clicked().Add(*this, &WeeklyMissionRewardSlotUI::OnClickReward);
}

void WeeklyMissionRewardSlotUI::UpdateData(size_t milestoneIndex, int shownPoints) {
    const GameConfigValues& config = *DataManager::GameConfig;
    // The three lists in GameConfig belong together by index. `at` throws if one of them is too
    // short, and once this call succeeds, `back` below has an element to return.
    const int neededPoints = config.WeeklyMissionMilestones.at(milestoneIndex);
    const int pointsOfLastMilestone = config.WeeklyMissionMilestones.back();
    _taskId = config.WeeklyMissionTaskIds.at(milestoneIndex);
    _rewardId = config.WeeklyMissionRewardIds.at(milestoneIndex);

    const UserData& player = UserDataManager::Instance().UserData;
    // `shownPoints` doesn't include new points until their icons have flown to the counter. The reward can't
    // be claimed before that, even if the backend already allows it.
    const bool isClaimable = shownPoints >= neededPoints && player.HasClaimable(_taskId);
    // With 20 points needed and 50 at the last milestone, the position is 0.4. The cast prevents
    // an integer division, which would give 0.
    Self().SetSetting("positionOnBar", double(neededPoints) / std::max(pointsOfLastMilestone, 1));
    Self().SetSetting("claimable", isClaimable);
    Self().SetSetting("claimed", player.HasClaimed(_taskId));
    _btnReward.SetInteractable(isClaimable);
    _rewardImage.Set(AtlasManager::GetSprite(IconOfReward(_rewardId)));
    _txtMilestone.Set(Format("{0}", neededPoints));
}

void WeeklyMissionRewardSlotUI::OnClickReward() {
    ClaimTasks({{_taskId, {_rewardId}}}, _btnReward);
}

}  // namespace Orvanta
