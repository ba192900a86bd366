/*
 * Looks up the daily puzzle's task and its rewards in the data tables, and the claimed state in
 * the user data, each time it refreshes.
 */
#include "lobby/puzzle/PuzzleRewardUI.h"

#include "account/UserDataManager.h"
#include "core/Text.h"
#include "data/constants/GameConfigData.h"
#include "data/progression/MissionData.h"
#include "data/rewards/RewardData.h"
#include "presentation/AtlasManager.h"

namespace Orvanta {

REGISTER_COMPONENT(PuzzleRewardUI)

void PuzzleRewardUI::OnEnabled() {
    StartListening();
    Refresh();
}

void PuzzleRewardUI::Refresh() const {
    const std::string& taskId = DataManager::GameConfig->DailyPuzzleTaskId;
    const std::vector<std::string>& rewardIds = DataManager::DailyMissionData[taskId].RewardIds;
    _rewardIcon.Set(AtlasManager::GetSprite(RewardsIcon(/*chosenIcon=*/"", rewardIds)));
    // The amount is that of the last reward in the list, so the task needs at least one reward id.
    _rewardAmountText.Set(Format("{0}", DataManager::RewardData[rewardIds.back()].Amount));
    _dailyPuzzleCheck.SetActive(UserDataManager::Instance().UserData.HasClaimed(taskId));
}

}  // namespace Orvanta
