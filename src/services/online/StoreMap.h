#pragma once

#include <string>
#include <vector>

#include "account/FrontendServiceClient.h"
#include "level/format/UserLevelData.h"

namespace Orvanta {

// Saves one of the player's maps in the map store, and then updates the copy on this device. Returns the
// response with all of the player's maps. Throws MapStoreInterface::Conflict if the store already has a map
// with this name whose checksum isn't among `replaceableVersions`.
Task<Frontend::SaveMapResponse> StoreMap(
    UserLevelData level, std::string picture, std::vector<std::string> replaceableVersions);

}  // namespace Orvanta
