#include "lobby/rewards/ClaimRewardRequest.h"

#include <algorithm>

#include "account/FrontendServiceClient.h"
#include "account/UserDataManager.h"
#include "data/rewards/LootBoxTierData.h"
#include "data/rewards/RewardData.h"
#include "lobby/currency/CurrencyChangeBroadcaster.h"
#include "lobby/rewards/Winnings.h"
#include "presentation/popups/CommonLoadingUI.h"

namespace Orvanta {

namespace {

// Returns how many rolls the player has for this task's boxes. Boxes that were won in races start at a lower
// tier and climb to their own with these rolls.
int CountRolls(const ClaimRewardContainer& task) {
    const UserData& player = UserDataManager::Instance().UserData;
    if (!DataManager::ClaimableLootBoxTaskData.Find(task.TaskId)) return 0;
    return player.LastBaseClaimableLootboxRollCount + player.LastExtraClaimableLootboxRollCount;
}

std::vector<ClaimRewardContainer> FilterClaimable(const std::vector<ClaimRewardContainer>& tasks) {
    std::vector<ClaimRewardContainer> claimable;
    for (const ClaimRewardContainer& task : tasks) {
        const bool isNew =
            std::ranges::find(claimable, task.TaskId, &ClaimRewardContainer::TaskId) == claimable.end();
        if (isNew && UserDataManager::Instance().UserData.HasClaimable(task.TaskId))
            claimable.push_back(task);
        else
            DebugPrint::LogWarning("ClaimRewardRequest", "'{0}' can't be claimed", task.TaskId);
    }
    return claimable;
}

Task<Winnings> Claim(std::vector<ClaimRewardContainer> tasks) {
    const CommonLoadingUI::Shown waiting;
    std::vector<std::string> ids;
    for (const ClaimRewardContainer& task : tasks) ids.push_back(task.TaskId);
    const auto claim = FrontendServiceClient::Instance().ClaimRewards(ids);
    const Frontend::ClaimRewardsResponse response = co_await claim;
    Winnings winnings;
    for (const Frontend::TaskClaimEntry& entry : response.taskclaims()) {
        const auto task = std::ranges::find(tasks, entry.taskid(), &ClaimRewardContainer::TaskId);
        if (task != tasks.end()) winnings.Add(task->RewardIds, entry.rewardclaims(), CountRolls(*task));
    }
    co_return winnings;
}

}  // namespace

Task<> ClaimRewardRequest::ClaimRewards(
    std::vector<ClaimRewardContainer> tasks, std::function<void()> onSeen) {
    if (!onSeen) onSeen = [] { CurrencyChangeBroadcaster::PlayAcquireEffect(); };
    CurrencyChangeBroadcaster::HoldBack();
    try {
        const Task<Winnings> claim = Claim(FilterClaimable(tasks));
        const Winnings winnings = co_await claim;
        winnings.Show(onSeen);
    } catch (...) {
        onSeen();
        throw;
    }
}

}  // namespace Orvanta
