#pragma once

#include <string>

#include "core/EnumNames.h"
#include "core/Text.h"
#include "data/modes/MatchType.h"

namespace Orvanta {

// In matches that cost lives, the first try on each map is free. Returns the id of a task, such as
// "free_try_dailypuzzle". While this task is claimed, the player has used up the free try, and the next try
// costs a life.
inline std::string GetFreeTryTaskId(MatchType match) {
    return "free_try_" + Lower(EnumName(match));
}

}  // namespace Orvanta
