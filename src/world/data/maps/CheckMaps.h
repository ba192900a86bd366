#pragma once

#include <string>
#include <vector>

namespace Orvanta {

// What is wrong with the tables that offer maps, and what to do about it. Nobody could run on such a map.
std::vector<std::string> CheckMaps();

}  // namespace Orvanta
