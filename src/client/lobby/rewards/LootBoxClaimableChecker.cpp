#include "lobby/rewards/LootBoxClaimableChecker.h"

#include <ranges>

#include "account/UserDataManager.h"
#include "core/Clock.h"
#include "data/constants/GameConfigData.h"
#include "data/rewards/RewardData.h"
#include "lobby/rewards/Winnings.h"
#include "match/GameManager.h"

namespace Orvanta {

Task<bool> LootBoxClaimableChecker::TryClaimLootBox(std::function<void()> onClose) {
    if (const Winnings unseen = Winnings::LoadUnseen(); unseen.HasBoxes()) {
        unseen.Show([onClose] { TryClaimLootBox(onClose); });
        co_return true;
    }
    std::vector<ClaimRewardContainer> boxes = PuzzleReward();
    for (const ClaimableLootBoxTaskData& box : std::views::values(*DataManager::ClaimableLootBoxTaskData))
        if (UserDataManager::Instance().UserData.HasClaimable(box.TaskId))
            boxes.push_back({box.TaskId, box.RewardIds});
    if (boxes.empty()) {
        onClose();
        co_return false;
    }
    const Task<> claim = ClaimRewardRequest::ClaimRewards(std::move(boxes), onClose);
    co_await claim;
    co_return true;
}

std::vector<ClaimRewardContainer> LootBoxClaimableChecker::PuzzleReward() {
    const std::string& puzzle = DataManager::GameConfig->DailyPuzzleTaskId;
    if (!UserDataManager::Instance().UserData.HasClaimable(puzzle)) return {};
    return {{puzzle, DataManager::DailyMissionData[puzzle].RewardIds}};
}

bool LootBoxClaimableChecker::IsBoxTicketAvailable() {
    const NetworkRoomInfo room = GameManager::Room();
    const UserData& player = UserDataManager::Instance().UserData;
    const bool hasTicket = player.BoxTicket > 0 || player.BoxTicketStockRefillTime <= Time().UtcNow();
    return hasTicket && room.Mode == ModeType::Main && !room.MatchmakeId.Empty();
}

}  // namespace Orvanta
