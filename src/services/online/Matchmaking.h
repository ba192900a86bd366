#pragma once

#include <functional>
#include <string>
#include <vector>

#include "calls/Matchmake.h"
#include "match/NetworkRoomInfo.h"
#include "tasks/Task.h"

// Matchmaking for races on a game server. All functions wait until the race's room is open, and return it for
// GameLauncher::OnEnterRoom. `onMatched` is called if a match has been found, but its room isn't open yet. A
// backend can reject players whose latency is too high. The functions then throw an RpcError with
// FailedPrecondition.

namespace Orvanta {

// `party` contains all members of the player's party. It is empty if the player is in none.
Task<NetworkRoomInfo> MatchmakeInTask(
    std::vector<Commons::MatchParticipant> party, std::function<void()> onMatched, CancelToken cancel);
// Returns the room of the match that the party's host has found.
Task<NetworkRoomInfo> WaitForGroupMatchmake(CancelToken cancel);
Task<NetworkRoomInfo> TimeAttackInTask(
    std::string mapCreatorId, std::string mapName, std::function<void()> onMatched, CancelToken cancel);

}  // namespace Orvanta
