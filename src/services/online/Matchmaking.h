#pragma once

#include <functional>
#include <string>
#include <vector>

#include "calls/Matchmake.h"
#include "match/NetworkRoomInfo.h"
#include "tasks/Task.h"

// Matchmaking for races on a game server. All functions return the open room, for GameLauncher::OnEnterRoom.
// `onMatched` is called when a server is found and its room is still being opened. If the latency is too
// high, they throw an RpcError with FailedPrecondition.

namespace Orvanta {

// `party` has all members of the player's party, or is empty for the player alone.
Task<NetworkRoomInfo> MatchmakeInTask(
    std::vector<Commons::MatchParticipant> party, std::function<void()> onMatched, CancelToken cancel);
// Returns the room of the match that the party's host has found.
Task<NetworkRoomInfo> WaitForGroupMatchmake(CancelToken cancel);
Task<NetworkRoomInfo> TimeAttackInTask(
    std::string mapCreatorId, std::string mapName, std::function<void()> onMatched, CancelToken cancel);

}  // namespace Orvanta
