#pragma once

#include <span>
#include <string>

#include "interfaces/GameServer.h"
#include "tasks/Task.h"

namespace Orvanta {

// Runs a game server: gets a match from the backend, runs it and reports the result. Pass the returned
// lifecycle to QuitAfterReporting.
Task<DedicatedServerLifecycle> ServeMatch(std::span<const std::string> arguments);

// Reports how the server has ended, waits until the backend has all reports, and ends the program.
Task<> QuitAfterReporting(DedicatedServerLifecycle lifecycle);

// Returns whether these are the command-line arguments of a game server.
bool IsDedicatedServer(std::span<const std::string> arguments);

}  // namespace Orvanta
