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

void WeeklyMissionRewardSlotUI::UpdateData(size_t milestone, int points) {
    const GameConfigValues& config = *DataManager::GameConfig;
    const int needed = config.WeeklyMissionMilestones.at(milestone);
    _taskId = config.WeeklyMissionTaskIds.at(milestone);
    _rewardId = config.WeeklyMissionRewardIds.at(milestone);

    const UserData& player = UserDataManager::Instance().UserData;
    const bool isClaimable = points >= needed && player.HasClaimable(_taskId);
    Self().SetSetting("share", double(needed) / std::max(config.WeeklyMissionMilestones.back(), 1));
    Self().SetSetting("claimable", isClaimable);
    Self().SetSetting("claimed", player.HasClaimed(_taskId));
    _btnReward.SetInteractable(isClaimable);
    _rewardImage.Set(AtlasManager::GetSprite(RewardsIcon("", {_rewardId})));
    _txtMilestone.Set(Format("{0}", needed));
}

void WeeklyMissionRewardSlotUI::OnClickReward() {
    ClaimTasks({{_taskId, {_rewardId}}}, _btnReward);
}

}  // namespace Orvanta
