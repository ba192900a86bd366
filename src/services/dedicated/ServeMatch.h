#pragma once

#include <span>
#include <string>

#include "tasks/Task.h"

namespace Orvanta {

// What a dedicated server does: asks the backend which match to hold, holds it, reports the result, and ends the program.
Task<> ServeMatch(std::span<const std::string> arguments);

// Whether a program's arguments are those of such a server.
bool IsDedicatedServer(std::span<const std::string> arguments);

}  // namespace Orvanta
