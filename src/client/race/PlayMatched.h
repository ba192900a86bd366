#pragma once

#include <functional>

#include "tasks/Task.h"

namespace commons {
class MapEntry;
}

namespace Orvanta {

// A race that counts: the backend finds those who race, and a server that holds it. The host of a party takes the others along;
// they wait for that. Done when the player is back in the lobby, which knows by then what the race has brought.
//
// `onMatched`: there is a race, and the player only has to wait to be let in. Before that they can still cancel. What they see
// then stays until the level comes. An RpcError says that no race was found; any other error, that they didn't come into it.
Task<> PlayMatched(std::function<void()> onMatched, CancelToken cancel, bool autoplay = false);

// The same on a map of the player's choice, against the clock. RpcError FailedPrecondition: the line is too slow.
Task<> PlayMatchedTimeAttack(commons::MapEntry map, std::function<void()> onMatched, CancelToken cancel);

}  // namespace Orvanta
