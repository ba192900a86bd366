#pragma once

#include <string>
#include <vector>

#include "interfaces/Account.h"
#include "interfaces/GameResultResponse.h"
#include "interfaces/Pluggable.h"

namespace Orvanta {

enum class DedicatedServerLifecycle {
    LifecycleUnknown,
    Pending,
    Ready,
    Reserved,
    Active,
    Terminated,
    Failed
};

// The connection of a game server to the backend. The backend assigns a match and its players to the server,
// follows the lifecycle of the server, and pays rewards. The default implementation is for games whose match
// doesn't come from a backend.
class GameServerInterface {
public:
    virtual ~GameServerInterface() = default;

    // Returns the players and bots of the match. The Uid of a bot is a text such as "bot-1". Null in the
    // default implementation.
    virtual const std::vector<AccountProfile>* Players() { return nullptr; }

    virtual void Update(DedicatedServerLifecycle) {}
    // Returns true while a report is being sent or waits for its response.
    virtual bool IsReporting() { return false; }

    // Reports the current ranking to the backend. `commit` is true when the race is over, and only then do
    // ratings change. The players in `uidsToReward` get their rewards with this call. Returns what each
    // player has gained in the match, by the player's Uid. The result is empty if the call fails.
    using Results = std::vector<std::pair<std::string, GameResultResponse>>;
    virtual Task<Results> ReportResult(bool /*commit*/, std::vector<std::string> /*uidsToReward*/) {
        const TaskSource<Results> noResults;
        noResults.Complete({});
        return noResults;
    }
};

inline const Pluggable<GameServerInterface> GameServer;

}  // namespace Orvanta
