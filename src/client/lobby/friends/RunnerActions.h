#pragma once

#include <string>

#include "online/GroupRunnerData.h"
#include "tasks/Task.h"

// Actions between players, for use by any screen. Each blocks input until it is done, shows a message if it
// fails, and returns whether it has succeeded.

namespace Orvanta::RunnerActions {

Task<bool> RequestFriend(std::string runnerTag);
Task<bool> RemoveFriend(std::string runnerTag);

Task<bool> InviteIntoParty(std::string runnerTag);
Task<bool> CreateParty();  // other players join with the party's code
Task<bool> LeaveParty();

// Respond to a friend request or an invitation into a party.
Task<bool> Accept(GroupRunnerData runner);
Task<bool> Decline(GroupRunnerData runner);

}  // namespace Orvanta::RunnerActions
