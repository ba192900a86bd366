#pragma once

#include <string>

#include "core/EnumNames.h"
#include "core/Text.h"
#include "data/modes/MatchType.h"

namespace Orvanta {

// In matches that cost lives, the first try on each map is free. Returns the id of the task that is marked as
// claimed while the player has used up the free try on the current map: "free_try_dailypuzzle".
inline std::string GetFreeTryTaskId(MatchType match) {
    return "free_try_" + Lower(EnumName(match));
}

}  // namespace Orvanta
