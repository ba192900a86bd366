#pragma once

#include "lobby/world/cards/MapSlotData.h"

namespace Orvanta {

// Maps that the player has begun, and that the backend doesn't know yet.

commons::MapEntry NewMap(const std::string& name);
// Those that a closed window or a crash has kept from being saved, before all others.
void AddUnsavedMaps(MapList& maps);

}  // namespace Orvanta
