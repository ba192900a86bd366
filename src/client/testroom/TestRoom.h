#pragma once

#include "tasks/Task.h"

namespace Orvanta {

// Into the test room, without an account. Whoever leaves it ends the game.
Task<> StayInTestRoom();

}  // namespace Orvanta
