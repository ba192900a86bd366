#pragma once

#include "account/FrontendServiceClient.h"
#include "level/format/UserLevelData.h"

namespace Orvanta {

// The files of a map under another name, here and in the store: the player's own from now on. The backend doesn't know of it yet.
Task<UserLevelData> CopyMap(Commons::MapEntry source, std::string mapName);

}  // namespace Orvanta
