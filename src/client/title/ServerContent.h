#pragma once

#include <functional>

#include "tasks/Task.h"

namespace Orvanta {

// Before anybody signs in at a server, the game has the content by which it plays there. False if it can't be had: the player has
// read why. `show` hears what part of it is here while something new is fetched.
Task<bool> PlayByServersContent(std::function<void(float ratio)> show);

}  // namespace Orvanta
