/*
 * Fills the cards of the daily missions and handles the extra reward for completing them all.
 * UpdateData gives each card a mission by its position, counts the finished ones and then
 * refreshes the extra reward. What can be claimed is read from the player's account, not from the
 * count on the screen.
 */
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
    // Mission numbers start at 1, and numbers above the count of daily missions mean pass
    // missions. The loop therefore includes the size itself but must not go past it.
    for (int missionNumber = 1; missionNumber <= int(player.AllDailyMissions.size()); ++missionNumber)
        if (MissionSlotData(player, missionNumber).IsClaimable) return true;
    // The reward for completing all missions has its own task id, so it can be waiting when no
    // single mission is claimable.
    return player.HasClaimable(DataManager::GameConfig->DailyMissionAllclearTaskId);
}

void DailyMissionListUI::OnCreated() {
    _btnReward.Clicked().Add(*this, &DailyMissionListUI::OnClickAllClearReward);
}

void DailyMissionListUI::UpdateData() {
    int missionNumber = 1;
    int doneCount = 0;
    // The order of the cards decides their missions: the first card shows mission 1. There must
    // not be more cards than daily missions, because a higher number would select a pass mission.
    for (const Ref<DailyMissionSlotUI>& slot : _missionSlotList) {
        const MissionSlotData mission(UserDataManager::Instance().UserData, missionNumber);
        slot->ApplyData(mission);
        if (mission.IsDone()) ++doneCount;
        ++missionNumber;
    }
    // The total is the number of cards, so two finished missions on three cards give "2/3".
    _txtDoneCount.Set(Format("{0}/{1}", doneCount, _missionSlotList.size()));
    ShowAllClearReward();
}

// Shows the reward for completing all missions of the day, and whether the player can claim it.
void DailyMissionListUI::ShowAllClearReward() const {
    const UserData& player = UserDataManager::Instance().UserData;
    const GameConfigValues& config = *DataManager::GameConfig;
    // The account decides this, so the button can stay off even if the count above it is full.
    const bool isClaimable = player.HasClaimable(config.DailyMissionAllclearTaskId);
    Self().SetSetting("claimable", isClaimable);
    Self().SetSetting("claimed", player.HasClaimed(config.DailyMissionAllclearTaskId));
    _btnReward.SetInteractable(isClaimable);
    _rewardImage.Set(AtlasManager::GetSprite(IconOfReward(config.DailyMissionAllclearRewardId)));
}

void DailyMissionListUI::ShowResetTime(double secondsLeft) const {
    _txtResetTime.Set(Format(LocalizationManager::Get(LocalizationKey::BATTLE_PASS_UI_MISSION_REMAINING_TIME),
        TimeUtils::CountdownText(secondsLeft)));
}

void DailyMissionListUI::OnClickAllClearReward() {
    const GameConfigValues& config = *DataManager::GameConfig;
    // The braces build a list with one task, which in turn has a list with one reward id.
    ClaimTasks({{config.DailyMissionAllclearTaskId, {config.DailyMissionAllclearRewardId}}}, _btnReward);
}

}  // namespace Orvanta
