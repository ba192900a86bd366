#pragma once

#include "lobby/world/cards/MapSlotData.h"

namespace Orvanta {

// Returns an entry for a map that the backend doesn't have yet, with the player as its creator.
commons::MapEntry NewMap(const std::string& name);

// Adds the drafts of maps that the backend doesn't have, in front of all other maps and the newest first. A
// draft is left over if the player couldn't leave the editor normally, for example because of a crash.
void AddUnsavedMaps(MapList& maps);

}  // namespace Orvanta
