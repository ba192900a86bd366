#pragma once

#include <string>

#include "lobby/world/cards/MapSlotData.h"

namespace Orvanta {

// Returns the name with a number that makes it different from the names of all maps, such as "Castle 2" for
// "Castle". The number is the lowest possible one from `firstNumber` on, and replaces a number at the end of
// the name: "Castle 2" becomes "Castle 3", not "Castle 2 2".
std::string FreeMapName(const std::string& name, const MapList& maps, int firstNumber = 2);

}  // namespace Orvanta
