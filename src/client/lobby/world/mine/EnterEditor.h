#pragma once

#include "account/FrontendServiceClient.h"

namespace Orvanta {

// Into the editor with one of the player's maps. A new one begins empty, whatever an older map of that name has left on
// this device. Done when the editor is there, or an error says why it isn't.
Task<> EnterEditor(Commons::MapEntry map, bool isNew = false);

}  // namespace Orvanta
