#pragma once

#include <cstdint>
#include <string>

#include "definition/common.pb.h"

// The claim states of an account's tasks, from its field `claimabletasks`. Any state above 0 means that the
// task's reward can be claimed. For the reward of a level, that state is the level. For a reward that can be
// earned several times, it is the number of unclaimed rewards.

namespace Orvanta::Backend {

constexpr int32_t AlreadyClaimed = -1, NotAchieved = 0, Achieved = 1;

// Returns the claim state of a level's reward that the player has earned and not claimed yet.
constexpr int32_t AchievedAtLevel(int level) {
    return level;
}

inline int32_t ClaimStateOf(const commons::UserState& state, const std::string& taskId) {
    const auto claimState = state.claimabletasks().find(taskId);
    return claimState == state.claimabletasks().end() ? NotAchieved : claimState->second;
}

inline bool IsClaimable(const commons::UserState& state, const std::string& taskId) {
    return ClaimStateOf(state, taskId) > 0;
}

}  // namespace Orvanta::Backend
