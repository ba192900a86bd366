#pragma once

#include <string>

#include "online/GroupRunnerData.h"
#include "tasks/Task.h"

// What players do with each other, from whatever screen. Nothing else can be pressed until it is done, and what has failed
// they read. Each says whether it has worked.

namespace Orvanta::RunnerActions {

Task<bool> RequestFriend(std::string runnerTag);
Task<bool> RemoveFriend(std::string runnerTag);

Task<bool> InviteIntoParty(std::string runnerTag);
Task<bool> FoundParty();  // others come in by its code
Task<bool> LeaveParty();

// To their request or invitation.
Task<bool> Answer(GroupRunnerData runner, bool accept);

}  // namespace Orvanta::RunnerActions
