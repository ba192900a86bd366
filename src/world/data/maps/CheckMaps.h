#pragma once

#include <string>
#include <vector>

namespace Orvanta {

// Returns the mistakes in the tables that list the official maps, and how to correct each. A race on a map
// with such a mistake would fail.
std::vector<std::string> CheckMaps();

}  // namespace Orvanta
