#pragma once

#include <string>

#include "core/EnumNames.h"
#include "core/Text.h"
#include "data/modes/MatchType.h"

namespace Orvanta {

// In matches that cost lives, the first try on each map is free. Returns the id of the task that stores this,
// such as "free_try_dailypuzzle". While the task is claimed, the free try is used up and the next one costs a
// life.
inline std::string GetFreeTryTaskId(MatchType match) {
    return "free_try_" + Lower(EnumName(match));
}

}  // namespace Orvanta
