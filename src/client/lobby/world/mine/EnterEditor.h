#pragma once

#include "account/FrontendServiceClient.h"

namespace Orvanta {

// Opens the editor with one of the player's maps. With `isNew`, the map starts empty, even if this device
// still has files of an older map with that name. Done when the editor has loaded. Throws if that fails.
Task<> EnterEditor(Commons::MapEntry map, bool isNew = false);

}  // namespace Orvanta
