#pragma once

#include <functional>

#include "tasks/Task.h"

namespace Orvanta {

// Makes the game use the content of the selected server. Call this before the player signs in there. If the
// content can't be loaded, shows the player a message. Returns whether the player can play. `onProgress` is
// called with the fraction of the content that has been downloaded.
Task<bool> LoadServerContent(std::function<void(float ratio)> onProgress);

}  // namespace Orvanta
