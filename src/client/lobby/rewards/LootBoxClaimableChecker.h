#pragma once

#include <functional>

#include "lobby/rewards/ClaimRewardRequest.h"

namespace Orvanta::LootBoxClaimableChecker {

// Lets the player open all loot boxes that can be claimed, and also claims the reward of the daily puzzle.
// Begins with boxes that were claimed earlier, but not seen because the program ended too early. Returns
// false if there is nothing to show. `onClose` is called in the end in any case, even after an error.
Task<bool> TryClaimLootBox(std::function<void()> onClose);

// Returns the task of the daily puzzle if its reward can be claimed, else an empty list.
std::vector<ClaimRewardContainer> FindClaimablePuzzle();

// Returns whether the current race brings a loot box: it must be a matched race in the main mode, and the
// player needs a box ticket.
bool IsBoxTicketAvailable();

}  // namespace Orvanta::LootBoxClaimableChecker
