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

// Returns how often the player can roll the task's box before it opens. A roll is a click that shakes the box
// and may raise the tier that it shows; see MatchLootBox. Only boxes from races can be rolled, so this is 0
// for other tasks.
int CountBoxRolls(const ClaimRewardContainer& task) {
    const bool isBoxFromRace = DataManager::ClaimableLootBoxTaskData.Find(task.TaskId) != nullptr;
    if (!isBoxFromRace) return 0;
    const UserData& player = UserDataManager::Instance().UserData;
    return player.LastBaseClaimableLootboxRollCount + player.LastExtraClaimableLootboxRollCount;
}

// Returns the tasks that can be claimed, without duplicates.
std::vector<ClaimRewardContainer> FilterClaimable(const std::vector<ClaimRewardContainer>& tasks) {
    std::vector<ClaimRewardContainer> claimable;
    for (const ClaimRewardContainer& task : tasks) {
        const bool isDuplicate =
            std::ranges::count(claimable, task.TaskId, &ClaimRewardContainer::TaskId) > 0;
        const bool canBeClaimed =
            !isDuplicate && UserDataManager::Instance().UserData.HasClaimable(task.TaskId);
        if (canBeClaimed)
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
        if (task == tasks.end()) continue;
        const int rollCount = CountBoxRolls(*task);  // how many clicks shake the box before it opens
        winnings.Add(task->RewardIds, entry.rewardclaims(), rollCount);
    }
    co_return winnings;
}

}  // namespace

Task<> ClaimRewardRequest::ClaimRewards(
    std::vector<ClaimRewardContainer> tasks, std::function<void()> onSeen) {
    if (!onSeen) onSeen = [] { CurrencyChangeBroadcaster::PlayAcquireEffect(); };
    CurrencyChangeBroadcaster::HoldBackGains();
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
