#pragma once

#include <map>
#include <vector>

#include "network/PlayerRef.h"

namespace Orvanta {

// Lets the authority wait until all clients have reached the same round or match. Each client reports the
// number of the round or match that it has reached.
class RollCall {
public:
    void Report(PlayerRef player, int roundOrMatch) { _reports[player] = roundOrMatch; }
    // Returns the present players who haven't reported this round or match yet. Leaves out bots, and clients
    // that haven't sent anything for some seconds, because they may be frozen or gone.
    std::vector<PlayerRef> PlayersToWaitFor(int roundOrMatch) const;

private:
    std::map<PlayerRef, int> _reports;  // the last round or match that each player has reported
};

}  // namespace Orvanta
