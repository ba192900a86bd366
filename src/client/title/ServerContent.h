#pragma once

#include <functional>

#include "tasks/Task.h"

namespace Orvanta {

// Makes the game use the content of the server, before the player signs in there. Returns false if the player
// can't play because that has failed; a message has told the player why. `onProgress` is called with the
// fraction that has been downloaded.
Task<bool> LoadServerContent(std::function<void(float ratio)> onProgress);

}  // namespace Orvanta
