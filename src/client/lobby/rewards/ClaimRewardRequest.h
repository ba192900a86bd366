#pragma once

#include <functional>
#include <string>
#include <vector>

#include "tasks/Task.h"

namespace Orvanta {

// A task, and what the tables promise for it.
struct ClaimRewardContainer {
    std::string TaskId;
    std::vector<std::string> RewardIds;
};

namespace ClaimRewardRequest {

// Claims what these tasks have for the player, and shows it; boxes first, as they are opened. Those that can't be claimed are
// left out.
//
// Done when there is something to see, or with the call's error. When everything has been seen, `onSeen` lets what can be
// counted fly to its counter; by itself it just counts up. That comes after an error too.
Task<> ClaimRewards(std::vector<ClaimRewardContainer> tasks, std::function<void()> onSeen = {});

}  // namespace ClaimRewardRequest
}  // namespace Orvanta
