#pragma once

#include <functional>

#include "lobby/rewards/ClaimRewardRequest.h"

namespace Orvanta::LootBoxClaimableChecker {

// Lets the player open all loot boxes that wait to be claimed. Boxes that were claimed earlier, but not seen
// because the game ended, come first. `onClose` is called when the player has seen all contents, at once if
// there are no boxes, and also after an error. Returns false if there were no boxes.
Task<bool> TryClaimLootBox(std::function<void()> onClose);

// Returns the task of the daily puzzle if its reward can be claimed, else an empty list.
std::vector<ClaimRewardContainer> FindClaimablePuzzle();

// Returns whether the current race brings a loot box: it must be a matched race in the main mode, and the
// player needs a box ticket.
bool IsBoxTicketAvailable();

}  // namespace Orvanta::LootBoxClaimableChecker
