#pragma once

#include <string>

#include "online/GroupRunnerData.h"

namespace Orvanta::RunnerPresence {

bool IsSameGroup(const GroupRunnerData& runner);   // the player's party
bool CanBeInvited(const GroupRunnerData& runner);  // into it
std::string InviteLabel(const GroupRunnerData& runner);  // on the button for that: if they can't be, why
std::string Label(const GroupRunnerData& runner);        // "IN GAME"
std::string RequestLabel(const GroupRunnerData& runner);

}  // namespace Orvanta::RunnerPresence
