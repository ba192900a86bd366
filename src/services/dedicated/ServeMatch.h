#pragma once

#include <span>
#include <string>

#include "interfaces/GameServer.h"
#include "tasks/Task.h"

namespace Orvanta {

// What a dedicated server does: asks the backend which match to hold, holds it and reports the result. Done when it has nothing
// left to do but to tell how it ends, with QuitAfterReporting.
Task<DedicatedServerLifecycle> ServeMatch(std::span<const std::string> arguments);

// Ends the program when whoever started it as a server knows how it went.
Task<> QuitAfterReporting(DedicatedServerLifecycle lifecycle);

// Whether a program's arguments are those of such a server.
bool IsDedicatedServer(std::span<const std::string> arguments);

}  // namespace Orvanta
