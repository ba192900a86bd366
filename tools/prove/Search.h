#pragma once

#include <string>

#include "Run.h"

namespace Orvanta {

// A run that finishes the map nearly as fast as it can be done, or that finds all super coins on its way. If there is none,
// an error says how far one gets.
Run FindRun(const std::string& map, bool withCoins);

}  // namespace Orvanta
