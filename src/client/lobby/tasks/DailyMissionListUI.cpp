#include "lobby/tasks/DailyMissionListUI.h"

#include "account/UserDataManager.h"
#include "core/Text.h"
#include "data/constants/GameConfigData.h"
#include "data/localization/LocalizationManager.h"
#include "data/localization/TimeUtils.h"
#include "data/rewards/RewardData.h"
#include "lobby/tasks/ClaimTasks.h"
#include "presentation/AtlasManager.h"

namespace Orvanta {

REGISTER_COMPONENT(DailyMissionListUI)

bool DailyMissionListUI::HasClaimableReward() {
    const UserData& player = UserDataManager::Instance().UserData;
    for (int number = 1; number <= int(player.AllDailyMissions.size()); ++number)
        if (MissionSlotData(player, number).IsClaimable) return true;
    return player.HasClaimable(DataManager::GameConfig->DailyMissionAllclearTaskId);
}

void DailyMissionListUI::OnCreated() {
    _btnReward.Clicked().Add(*this, &DailyMissionListUI::OnClickAllClearReward);
}

void DailyMissionListUI::UpdateData() {
    int number = 0, done = 0;
    for (const Ref<DailyMissionSlotUI>& slot : _missionSlotList) {
        const MissionSlotData mission(UserDataManager::Instance().UserData, ++number);
        done += mission.IsClaimable || mission.IsClaimed;
        slot->ApplyData(mission);
    }
    ShowAllClear(done);
}

void DailyMissionListUI::ShowAllClear(int done) const {
    const UserData& player = UserDataManager::Instance().UserData;
    const GameConfigValues& config = *DataManager::GameConfig;
    const bool isClaimable = player.HasClaimable(config.DailyMissionAllclearTaskId);
    Self().SetSetting("claimable", isClaimable);
    Self().SetSetting("claimed", player.HasClaimed(config.DailyMissionAllclearTaskId));
    _btnReward.SetInteractable(isClaimable);
    _rewardImage.Set(AtlasManager::GetSprite(RewardsIcon("", {config.DailyMissionAllclearRewardId})));
    _txtDoneCount.Set(Format("{0}/{1}", done, _missionSlotList.size()));
}

void DailyMissionListUI::ShowResetTime(double left) const {
    constexpr double minute = 60;
    _txtResetTime.Set(Format(LocalizationManager::Get(LocalizationKey::BATTLE_PASS_UI_MISSION_REMAINING_TIME),
        TimeUtils::TimeToStringDHMHideZero(left > 0 ? left + minute : 0)));
}

void DailyMissionListUI::OnClickAllClearReward() {
    const GameConfigValues& config = *DataManager::GameConfig;
    ClaimTasks({{config.DailyMissionAllclearTaskId, {config.DailyMissionAllclearRewardId}}}, _btnReward);
}

}  // namespace Orvanta
