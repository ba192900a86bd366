#pragma once

#include <string>

#include "Run.h"

namespace Orvanta {

// Returns a run that finishes the map nearly as fast as possible, and collects all super coins if `withCoins`
// is true. Throws an exception that says how far the search got if there is none.
Run FindRun(const std::string& map, bool withCoins);

}  // namespace Orvanta
