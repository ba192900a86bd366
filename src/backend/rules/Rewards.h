#pragma once

#include <google/protobuf/repeated_field.h>

#include <string>

#include "definition/common.pb.h"
#include "definition/reward.pb.h"

namespace Orvanta::Backend {

// Returns the ids of a task's rewards, from whichever table has the task. Empty if there are none.
std::vector<std::string> RewardsOf(const std::string& taskId);

using Granted = google::protobuf::RepeatedPtrField<frontend::RewardClaimEntry>;

// Returns whether Grant gives another reward instead of this one. That is so for a skin that the player
// already has, for cards of an unlocked runner, and for cards of an item that needs no more cards.
bool IsReplaced(const commons::UserState& state, const std::string& rewardId);

// Gives the account the reward with this id in RewardData, and adds an entry to `granted`. Loot boxes are
// opened at once.
void Grant(commons::UserState& state, const std::string& rewardId, Granted& granted);
// Gives the account a reward, for calls that don't return what was granted.
void Grant(commons::UserState& state, const std::string& rewardId);

}  // namespace Orvanta::Backend
