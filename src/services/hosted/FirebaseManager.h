#pragma once

#include "tasks/Task.h"

// Starts the services that are hosted for the game: reports of errors, and push messages.

namespace Orvanta::FirebaseManager {

// Call this once when the game starts. It handles its errors, so the task needn't be awaited.
Task<> InitializeAsync();

}  // namespace Orvanta::FirebaseManager
