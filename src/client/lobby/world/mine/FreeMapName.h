#pragma once

#include <string>

#include "lobby/world/cards/MapSlotData.h"

namespace Orvanta {

// Returns a name that none of the maps has: the given name with a number, such as "Castle 2" for "Castle".
// The number is the lowest free one from `firstNumber` on. It replaces a number at the end of the given name:
// "Castle 2" becomes "Castle 3", not "Castle 2 2".
std::string FreeMapName(const std::string& name, const MapList& maps, int firstNumber = 2);

}  // namespace Orvanta
