#pragma once

#include <string>
#include <vector>

namespace Orvanta {

// Returns the problems of the tables that offer maps, with what to do about each. Races on these maps would
// fail.
std::vector<std::string> CheckMaps();

}  // namespace Orvanta
