#pragma once

#include "tasks/Task.h"

// What has to be ready before others can run services for the game. A device that has none of them plays all the same.

namespace Orvanta::FirebaseManager {

// Once, as the game starts. Never fails, and nobody has to wait for it.
Task<> InitializeAsync();

}  // namespace Orvanta::FirebaseManager
