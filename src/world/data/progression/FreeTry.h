#pragma once

#include <string>

#include "core/EnumNames.h"
#include "core/Text.h"
#include "data/modes/MatchType.h"

namespace Orvanta {

// In matches that cost lives, the first try on each map is free. The backend marks the free try as used by
// claiming a task for the player, and resets this task when the player gets a new map. Returns the id of the
// task, such as "free_try_dailypuzzle".
inline std::string GetFreeTryTaskId(MatchType match) {
    return "free_try_" + Lower(EnumName(match));
}

}  // namespace Orvanta
