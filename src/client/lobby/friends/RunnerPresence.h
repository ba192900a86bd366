#pragma once

#include <string>

#include "online/GroupRunnerData.h"

// Says what another player is doing, and whether the local player can invite them into the party.

namespace Orvanta::RunnerPresence {

bool IsSameGroup(const GroupRunnerData& runner);  // whether the runner is in the local player's party
bool CanBeInvited(const GroupRunnerData& runner);
// Returns the text of the button that invites the runner. It also says if the party is full or the invitation
// has been sent.
std::string InviteLabel(const GroupRunnerData& runner);
std::string StatusLabel(const GroupRunnerData& runner);  // such as "IN GAME"
// Returns the text for an invitation or a friend request that this runner has sent to the player.
std::string RequestLabel(const GroupRunnerData& runner);

}  // namespace Orvanta::RunnerPresence
