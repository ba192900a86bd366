#pragma once

#include <functional>

#include "tasks/Task.h"

namespace commons {
class MapEntry;
}

namespace Orvanta {

// Plays a matched race: the backend finds the players and a game server. The host of a party calls this for
// all members; the others call it to wait for the race that the host finds. Done when the player is back in
// the lobby and the account contains the race's rewards.
//
// `onMatched` is called when a race is found. Until then, the player can cancel. The screen that is open then
// stays until the level is loaded. Throws an RpcError if no race was found, and another error if the player
// couldn't enter it.
Task<> PlayMatched(std::function<void()> onMatched, CancelToken cancel, bool autoplay = false);

// Plays a time attack on a map that the player has chosen, on a game server. Throws an RpcError with
// FailedPrecondition if the latency is too high.
Task<> PlayMatchedTimeAttack(commons::MapEntry map, std::function<void()> onMatched, CancelToken cancel);

}  // namespace Orvanta
