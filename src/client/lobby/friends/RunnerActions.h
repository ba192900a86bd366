#pragma once

#include <string>

#include "online/GroupRunnerData.h"
#include "tasks/Task.h"

// Actions between players, for use by any screen. Each action blocks input until it is done, and returns
// whether it has succeeded. If it fails, it also shows the player a message.

namespace Orvanta::RunnerActions {

Task<bool> RequestFriend(std::string runnerTag);
Task<bool> RemoveFriend(std::string runnerTag);

Task<bool> InviteIntoParty(std::string runnerTag);
Task<bool> CreateParty();  // other players can then join with the party's code
Task<bool> LeaveParty();

// Respond to a friend request or an invitation into a party.
Task<bool> Accept(GroupRunnerData runner);
Task<bool> Decline(GroupRunnerData runner);

}  // namespace Orvanta::RunnerActions
