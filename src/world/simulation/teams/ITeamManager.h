/*
 * Declares founding and leaving a team, a friend check and a team order as pure virtual calls for
 * implementers.
 */
#pragma once

#include "network/PlayerRef.h"

namespace Orvanta {

// Who runs with whom.
class ITeamManager {
public:
    virtual ~ITeamManager() = default;

    virtual bool NewTeam(PlayerRef player) = 0;
    virtual bool LeaveTeam(PlayerRef player) = 0;
    virtual bool IsFriendly(PlayerRef me, NetworkId myId, PlayerRef them) = 0;
    virtual int GetTeamOrder(PlayerRef player) = 0;
};

}  // namespace Orvanta
