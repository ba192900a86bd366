#pragma once

#include <functional>

#include "tasks/Task.h"

namespace Orvanta::LootBoxClaimableChecker {

// The player opens the boxes that his races have brought. When he has seen what is in them, or at once if there are none, it
// goes on with `onClose`; after an error too. False if there were none.
Task<bool> TryClaimLootBox(std::function<void()> onClose);

// Whether the race that the player is in has a box for him: one that counts, if he has a ticket for it.
bool IsBoxTicketAvailable();

}  // namespace Orvanta::LootBoxClaimableChecker
