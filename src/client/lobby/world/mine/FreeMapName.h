#pragma once

#include <string>

#include "lobby/world/cards/MapSlotData.h"

namespace Orvanta {

// Returns the name with the lowest number, from `firstNumber` on, that none of the maps has: "Castle 2" for "Castle".
// The new number replaces one at the end of the name: "Castle 2" becomes "Castle 3", not "Castle 2 2".
std::string FreeMapName(const std::string& name, const MapList& maps, int firstNumber = 2);

}  // namespace Orvanta
