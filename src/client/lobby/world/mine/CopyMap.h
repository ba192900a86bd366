#pragma once

#include "account/FrontendServiceClient.h"

namespace Orvanta {

// Saves a copy of the map as one of the player's own maps, with the name `mapName`. Returns the response,
// which contains all of the player's maps.
Task<Frontend::SaveMapResponse> CopyMap(Commons::MapEntry source, std::string mapName);

}  // namespace Orvanta
