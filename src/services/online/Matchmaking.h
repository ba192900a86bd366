#pragma once

#include <functional>
#include <string>
#include <vector>

#include "calls/Matchmake.h"
#include "match/NetworkRoomInfo.h"
#include "tasks/Task.h"

// Races against strangers, on a server that the backend finds. Both end with the open room, for GameLauncher::OnEnterRoom;
// `onMatched` is called when there is a server, and only the room isn't open yet. A player whose line is too slow gets
// an RpcError with FailedPrecondition.

namespace Orvanta {

// For a party, all of its members; else for the player alone.
Task<NetworkRoomInfo> MatchmakeInTask(
    std::vector<Commons::MatchParticipant> party, std::function<void()> onMatched, CancelToken cancel);
// The one to which the host leads the party.
Task<NetworkRoomInfo> WaitForGroupMatchmake(CancelToken cancel);
Task<NetworkRoomInfo> TimeAttackInTask(
    std::string mapCreatorId, std::string mapName, std::function<void()> onMatched, CancelToken cancel);

}  // namespace Orvanta
