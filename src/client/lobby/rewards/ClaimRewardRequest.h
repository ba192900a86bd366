#pragma once

#include <functional>
#include <string>
#include <vector>

#include "tasks/Task.h"

namespace Orvanta {

// A task whose rewards can be claimed from the backend, and the ids of these rewards in the tables.
struct ClaimRewardContainer {
    std::string TaskId;
    std::vector<std::string> RewardIds;
};

namespace ClaimRewardRequest {

// Claims the rewards of these tasks and shows them: first the boxes, which the player opens, then the rest.
// Tasks that can't be claimed are left out.
//
// The returned task is done when the rewards are on the screen. It throws if the call fails. `onSeen` is
// called when the player has seen all rewards, and also after an error. It must call PlayAcquireEffect, which
// updates the counters of currencies; the default does only that.
Task<> ClaimRewards(std::vector<ClaimRewardContainer> tasks, std::function<void()> onSeen = {});

}  // namespace ClaimRewardRequest
}  // namespace Orvanta
