#pragma once

#include <google/protobuf/repeated_field.h>

#include <string>

#include "definition/common.pb.h"
#include "definition/reward.pb.h"

namespace Orvanta::Backend {

// The rewards of a task, in whichever table it is. None if it has none.
std::vector<std::string> RewardsOf(const std::string& taskId);

using Granted = google::protobuf::RepeatedPtrField<frontend::RewardClaimEntry>;

// What the account has no use for any more, as a skin that it has or cards of a power-up that has them all, isn't given: something
// else comes instead.
bool IsReplaced(const commons::UserState& state, const std::string& rewardId);

// Gives the account what a row of RewardData says. A loot box is opened at once.
void Grant(commons::UserState& state, const std::string& rewardId, Granted& granted);

}  // namespace Orvanta::Backend
