#pragma once

#include <string>

#include "online/GroupRunnerData.h"

namespace Orvanta::RunnerPresence {

bool IsSameGroup(const GroupRunnerData& runner);   // whether the runner is in the player's party
bool CanBeInvited(const GroupRunnerData& runner);  // into the player's party
// text of the button for an invitation, which also says if none is possible
std::string InviteLabel(const GroupRunnerData& runner);
std::string Label(const GroupRunnerData& runner);  // online status, such as "IN GAME"
std::string RequestLabel(const GroupRunnerData& runner);

}  // namespace Orvanta::RunnerPresence
