#pragma once

#include <string>
#include <vector>

#include "core/GameInstance.h"
#include "data/DataManager.h"
#include "data/rewards/ContentDetailData.h"
#include "data/rewards/RewardData.h"
#include "definition/reward.pb.h"

namespace Orvanta {

// Adds the rewards of a task to the response, as the backend would. Each loot box has three rewards of 20
// stamps.
inline void AddTaskClaims(frontend::ClaimRewardsResponse& response, const std::string& taskId,
    const std::vector<std::string>& rewardIds) {
    frontend::TaskClaimEntry& entry = *response.add_taskclaims();
    entry.set_taskid(taskId);
    const auto addClaim = [&entry](int contentId, int amount) {
        frontend::RewardClaimEntry& claim = *entry.add_rewardclaims();
        claim.set_contentid(std::to_string(contentId));
        claim.set_amount(amount);
    };
    constexpr int stamps = 90003;
    GameInstance instance;  // handlers of calls run on other threads, so they need their own tables
    const GameInstance::Scope scope{instance};
    DataManager::Load();
    for (const std::string& id : rewardIds) {
        const RewardData& reward = DataManager::RewardData[id];
        const bool isBox = DataManager::ContentData[reward.ContentId].ContentType == ContentType::LootBox;
        if (isBox) {
            for (int i = 0; i < 3 * reward.Amount; ++i) addClaim(stamps, 20);
        } else {
            addClaim(reward.ContentId, reward.Amount);
        }
    }
}

}  // namespace Orvanta
