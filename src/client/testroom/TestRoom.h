#pragma once

#include "tasks/Task.h"

namespace Orvanta {

// Opens the test room without an account. Quits the game when the player leaves the room.
Task<> StayInTestRoom();

}  // namespace Orvanta
