#pragma once

#include <functional>

#include "tasks/Task.h"

namespace commons {
class MapEntry;
}

namespace Orvanta {

// A race that counts: the backend finds those who race, and a server that holds it. The host of a party takes the others along;
// they wait for him. Done when the player is back in the lobby,
// which knows by then what it has brought him.
//
// `onMatched`: there is a race for him, and he only has to wait until he can come in. Before that he can still cancel. What he
// sees then stays until the level comes. An RpcError says that no race was found; any other error, that he didn't come into it.
Task<> PlayMatched(std::function<void()> onMatched, CancelToken cancel, bool autoplay = false);

// The same on a map that he has chosen, against the clock. RpcError FailedPrecondition: his line is too slow.
Task<> PlayMatchedTimeAttack(commons::MapEntry map, std::function<void()> onMatched, CancelToken cancel);

}  // namespace Orvanta
