#pragma once

#include "tasks/Task.h"

// Starts the services that other companies run for the game: error reports and push messages.

namespace Orvanta::FirebaseManager {

// Call this once when the game starts. It handles its errors, so the task needn't be awaited.
Task<> InitializeAsync();

}  // namespace Orvanta::FirebaseManager
