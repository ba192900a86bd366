#pragma once

#include <string>
#include <vector>

namespace Orvanta {

// Returns a problem for each file that the tables name and that doesn't exist, with the row or cell that
// names it. Without this check, most of them would only be noticed during a race.
std::vector<std::string> CheckFiles();

}  // namespace Orvanta
