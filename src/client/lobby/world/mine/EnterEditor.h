#pragma once

#include "account/FrontendServiceClient.h"

namespace Orvanta {

// Opens the editor with one of the player's maps. With `isNew`, the map starts empty, even if this device
// still has files of an older map with that name. The task is done when the editor has loaded.
// Throws if the editor can't be opened.
Task<> EnterEditor(Commons::MapEntry map, bool isNew = false);

}  // namespace Orvanta
