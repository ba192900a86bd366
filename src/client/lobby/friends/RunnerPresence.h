#pragma once

#include <string>

#include "online/GroupRunnerData.h"

namespace Orvanta::RunnerPresence {

bool IsSameGroup(const GroupRunnerData& runner);   // the runner is in the player's party
bool CanBeInvited(const GroupRunnerData& runner);  // the player can invite the runner into the party
// Returns the text of the button that invites the runner. It also says if the party is full or the invitation
// has been sent.
std::string InviteLabel(const GroupRunnerData& runner);
std::string Label(const GroupRunnerData& runner);  // online status, such as "IN GAME"
std::string RequestLabel(const GroupRunnerData& runner);

}  // namespace Orvanta::RunnerPresence
