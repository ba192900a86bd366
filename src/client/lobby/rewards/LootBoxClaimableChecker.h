#pragma once

#include <functional>

#include "lobby/rewards/ClaimRewardRequest.h"

namespace Orvanta::LootBoxClaimableChecker {

// The player opens the boxes that races have brought, after those in whose midst the game has ended. When all that is in them has
// been seen, or at once if there are none, it goes on with `onClose`; after an error too. False if there were none.
Task<bool> TryClaimLootBox(std::function<void()> onClose);

// What the player has won by solving the puzzle of the day, and not got yet; nothing else.
std::vector<ClaimRewardContainer> PuzzleReward();

// Whether the race that the player is in brings a box: one that counts, if there is a ticket for it.
bool IsBoxTicketAvailable();

}  // namespace Orvanta::LootBoxClaimableChecker
