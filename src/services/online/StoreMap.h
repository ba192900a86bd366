#pragma once

#include <string>
#include <vector>

#include "account/FrontendServiceClient.h"
#include "level/format/UserLevelData.h"

namespace Orvanta {

// Saves a map of the player's under the name that it has: first in the store, then on this device, which only
// has a copy. Returns the response with all of the player's maps. Throws MapStoreInterface::Conflict if the
// store has another level of that name, whose checksum isn't among `known`.
Task<Frontend::SaveMapResponse> StoreMap(
    UserLevelData level, std::string picture, std::vector<std::string> known);

}  // namespace Orvanta
