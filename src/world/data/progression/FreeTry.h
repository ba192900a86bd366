#pragma once

#include <string>

#include "core/EnumNames.h"
#include "core/Text.h"
#include "data/modes/MatchType.h"

namespace Orvanta {

// Where tries cost lives, the first one at a map is free. The account's task that is claimed when the player has
// had it, until they come to another map: "free_try_dailypuzzle".
inline std::string GetFreeTryTaskId(MatchType match) {
    return "free_try_" + Lower(EnumName(match));
}

}  // namespace Orvanta
