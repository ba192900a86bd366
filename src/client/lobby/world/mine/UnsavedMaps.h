#pragma once

#include "lobby/world/cards/MapSlotData.h"

namespace Orvanta {

// Returns an entry for a map that the backend doesn't have yet, with the player as its creator.
commons::MapEntry NewMap(const std::string& name);

// Adds the drafts on this device that the backend doesn't have, in front of all other maps. Such a draft is
// left behind if the game ends before the map is saved.
void AddUnsavedMaps(MapList& maps);

}  // namespace Orvanta
