#include "lobby/rewards/LootBoxClaimableChecker.h"

#include <ranges>

#include "account/UserDataManager.h"
#include "core/Clock.h"
#include "data/constants/GameConfigData.h"
#include "data/rewards/RewardData.h"
#include "lobby/rewards/Winnings.h"
#include "match/GameManager.h"

namespace Orvanta {

// Returns the tasks of all claimable boxes. Adds the daily puzzle if its reward can be claimed, because this
// reward is shown together with the boxes.
static std::vector<ClaimRewardContainer> FindClaimableBoxesAndPuzzle() {
    std::vector<ClaimRewardContainer> tasks = LootBoxClaimableChecker::FindClaimablePuzzle();
    for (const ClaimableLootBoxTaskData& box : std::views::values(*DataManager::ClaimableLootBoxTaskData))
        if (UserDataManager::Instance().UserData.HasClaimable(box.TaskId))
            tasks.push_back({box.TaskId, box.RewardIds});
    return tasks;
}

// Claims the boxes and the reward of the daily puzzle, and shows them. Returns false if there is nothing to
// claim. `onClose` is called in the end in any case, even after an error.
static Task<bool> ClaimBoxesAndPuzzle(std::function<void()> onClose) {
    std::vector<ClaimRewardContainer> tasks = FindClaimableBoxesAndPuzzle();
    if (tasks.empty()) {
        onClose();
        co_return false;
    }
    const Task<> claim = ClaimRewardRequest::ClaimRewards(std::move(tasks), onClose);
    co_await claim;
    co_return true;
}

// First shows the boxes that were claimed earlier, but never seen. Claims the others when the player has seen
// these.
Task<bool> LootBoxClaimableChecker::TryClaimLootBox(std::function<void()> onClose) {
    const Winnings unseen = Winnings::LoadAndRemoveUnseen();
    if (unseen.HasBoxes()) {
        unseen.Show([onClose] { ClaimBoxesAndPuzzle(onClose); });
        co_return true;
    }
    const Task<bool> claim = ClaimBoxesAndPuzzle(onClose);
    co_return co_await claim;
}

std::vector<ClaimRewardContainer> LootBoxClaimableChecker::FindClaimablePuzzle() {
    const std::string& taskId = DataManager::GameConfig->DailyPuzzleTaskId;
    if (!UserDataManager::Instance().UserData.HasClaimable(taskId)) return {};
    return {{taskId, DataManager::DailyMissionData[taskId].RewardIds}};
}

bool LootBoxClaimableChecker::IsBoxTicketAvailable() {
    const NetworkRoomInfo room = GameManager::Room();
    const UserData& player = UserDataManager::Instance().UserData;
    // After the refill time, the player has another ticket, even if the account wasn't updated yet.
    const bool hasTicket = player.BoxTicket > 0 || player.BoxTicketStockRefillTime <= Time().UtcNow();
    const bool isMatchedRace = !room.MatchmakeId.Empty();
    return hasTicket && isMatchedRace && room.Mode == ModeType::Main;
}

}  // namespace Orvanta
