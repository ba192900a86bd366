#pragma once

#include <string>
#include <vector>

// Helpers for starting other programs with posix_spawn.

namespace Orvanta {

// Returns this process's environment with these variables, "NAME=value", added or replaced.
std::vector<std::string> EnvironmentWith(const std::vector<std::string>& variables);

// Returns the texts as posix_spawn expects them: pointers, with a null at the end. The texts must exist as
// long as the pointers are used.
std::vector<char*> PointersTo(std::vector<std::string>& texts);

}  // namespace Orvanta
