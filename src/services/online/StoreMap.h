#pragma once

#include <string>
#include <vector>

#include "account/FrontendServiceClient.h"
#include "level/format/UserLevelData.h"

namespace Orvanta {

// Saves one of the player's maps: first in the map store, then on this device, which only has a copy. Returns
// the response with all of the player's maps. Throws MapStoreInterface::Conflict if the store has another
// level with the same name and creator, and its checksum isn't among `knownChecksums`.
Task<Frontend::SaveMapResponse> StoreMap(
    UserLevelData level, std::string picture, std::vector<std::string> knownChecksums);

}  // namespace Orvanta
