#pragma once

#include <functional>

#include "tasks/Task.h"

namespace Orvanta::LootBoxClaimableChecker {

// The player opens the boxes that his races have brought. When he has seen what is in them, or at once if there are none, it
// goes on with `onClose`; after an error too. False if there were none.
Task<bool> TryClaimLootBox(std::function<void()> onClose);

}  // namespace Orvanta::LootBoxClaimableChecker
