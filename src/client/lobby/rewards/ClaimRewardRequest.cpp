#include "lobby/rewards/ClaimRewardRequest.h"

#include <algorithm>

#include "account/FrontendServiceClient.h"
#include "account/UserDataManager.h"
#include "data/rewards/LootBoxTierData.h"
#include "data/rewards/RewardData.h"
#include "lobby/currency/CurrencyChangeBroadcaster.h"
#include "lobby/rewards/CommonRewardPopupUI.h"
#include "lobby/rewards/LootBoxRewardUI.h"
#include "presentation/popups/CommonLoadingUI.h"

namespace Orvanta {

namespace {

// Points that lead to other rewards are no reward by themselves.
bool IsShown(ContentType type) {
    return type != ContentType::WelcomeAttendancePoint && type != ContentType::WeeklyMissionPoint;
}

struct Winnings {
    std::vector<LootBoxReward> Boxes;
    std::vector<RewardSlotData> Rewards;

    // What was in a box, only the backend knows, and what came instead of something that the player has.
    void Add(const ClaimRewardContainer& task, const RewardClaims& claims) {
        for (const std::string& id : task.RewardIds) {
            const RewardData* reward = DataManager::RewardData.Find(id);
            const ContentDetailData* content =
                reward ? DataManager::ContentData.Find(reward->ContentId) : nullptr;
            if (!content || !IsShown(content->ContentType)) continue;
            if (content->ContentType != ContentType::LootBox) {
                Rewards.push_back(Given(*content, reward->Amount, claims));
                continue;
            }
            LootBoxReward& box = Boxes.emplace_back();
            if (const LootBoxTierData* tier = DataManager::LootBoxTierData.Find(content->ID))
                box.Tier = tier->Tier;
            box.SlotDataList = ReadRewards(claims);
            std::erase_if(box.SlotDataList, [](const auto& inside) { return !IsShown(inside.ContentType); });
            if (DataManager::ClaimableLootBoxTaskData.Find(task.TaskId)) box.RollCount = TakeRolls();
        }
    }

    // Those of the last race, for the first box that comes out of one.
    int TakeRolls() {
        const UserData& player = UserDataManager::Instance().UserData;
        const bool areThere = std::ranges::none_of(Boxes, &LootBoxReward::RollCount);
        return areThere ? player.LastBaseClaimableLootboxRollCount + player.LastExtraClaimableLootboxRollCount
                        : 0;
    }

    static RewardSlotData Given(const ContentDetailData& content, int amount, const RewardClaims& claims) {
        for (const RewardSlotData& given : ReadRewards(claims))
            if (given.ContentId == content.ID && given.ReplacementContentId) return given;
        return {content, amount};
    }

    void Show(std::function<void()> onSeen) const {
        const auto showRewards = [rewards = Rewards, onSeen] { CommonRewardPopupUI::Open(rewards, onSeen); };
        LootBoxRewardUI::Open(Boxes, showRewards);
    }
};

std::vector<ClaimRewardContainer> Claimable(const std::vector<ClaimRewardContainer>& tasks) {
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
    const Frontend::ClaimRewardsResponse answer = co_await claim;
    Winnings winnings;
    for (const Frontend::TaskClaimEntry& entry : answer.taskclaims()) {
        const auto task = std::ranges::find(tasks, entry.taskid(), &ClaimRewardContainer::TaskId);
        if (task != tasks.end()) winnings.Add(*task, entry.rewardclaims());
    }
    co_return winnings;
}

}  // namespace

Task<> ClaimRewardRequest::ClaimRewards(
    std::vector<ClaimRewardContainer> tasks, std::function<void()> onSeen) {
    if (!onSeen) onSeen = [] { CurrencyChangeBroadcaster::PlayAcquireEffect(); };
    CurrencyChangeBroadcaster::HoldBack();
    try {
        const Task<Winnings> claim = Claim(Claimable(tasks));
        const Winnings winnings = co_await claim;
        winnings.Show(onSeen);
    } catch (...) {
        onSeen();
        throw;
    }
}

}  // namespace Orvanta
