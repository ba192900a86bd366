#pragma once

#include "account/FrontendServiceClient.h"

namespace Orvanta {

// Saves a copy of the map under another name, as the player's own. Returns the response with all of the
// player's maps.
Task<Frontend::SaveMapResponse> CopyMap(Commons::MapEntry source, std::string mapName);

}  // namespace Orvanta
