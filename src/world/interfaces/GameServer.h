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

// Whoever started this process as a server says who may play, hears how far it is, and pays for the result.
class GameServerInterface {
public:
    virtual ~GameServerInterface() = default;

    // Everybody who has a place in the match; bots among them have ids like "bot-1". None where it is no such server.
    virtual const std::vector<AccountProfile>* Players() { return nullptr; }

    virtual void Update(DedicatedServerLifecycle) {}
    // Something waits to be sent, or for its answer.
    virtual bool IsReporting() { return false; }

    // How the runners stand now. The answer is what it brings each, by id; nothing for those who can't be paid yet.
    // `commit`: the race is over, so it counts for the ratings.
    using Results = std::vector<std::pair<std::string, GameResultResponse>>;
    virtual Task<Results> ReportResult(bool /*commit*/, std::vector<std::string> /*uidsToReward*/) {
        const TaskSource<Results> none;
        none.Set({});
        return none;
    }
};

inline const Pluggable<GameServerInterface> GameServer;

}  // namespace Orvanta
