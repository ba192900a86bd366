#pragma once

#include <functional>

#include "tasks/Task.h"

namespace commons {
class MapEntry;
}

namespace Orvanta {

// Plays a matched race: the backend finds the players and a game server. In a party, the host's call searches
// for a race for all members, and the calls of the other members wait for that race. Done when the player is
// back in the lobby and the account contains the race's rewards.
//
// `onMatched` is called when a race is found. From then on, the player can't cancel the race, and the current
// screen stays open until the level is loaded. Throws an RpcError if no race was found, and another error if
// the player couldn't enter it. If `autoplay` is true, the game controls the player's runner.
Task<> PlayMatched(std::function<void()> onMatched, CancelToken cancel, bool autoplay = false);

// Plays a time attack on a game server, on the map that the player has chosen. Throws an RpcError with
// FailedPrecondition if the player's latency is too high.
Task<> PlayMatchedTimeAttack(commons::MapEntry map, std::function<void()> onMatched, CancelToken cancel);

}  // namespace Orvanta
