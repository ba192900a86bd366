#pragma once

#include <map>
#include <vector>

#include "network/PlayerRef.h"

namespace Orvanta {

// Lets the authority wait until all clients have reached the same point. Each RollCall is used either for the
// rounds of a match or for the matches of a session: each client reports the number of the round or match
// that it has reached.
class RollCall {
public:
    void Report(PlayerRef player, int roundOrMatchNumber) { _reports[player] = roundOrMatchNumber; }
    // Returns the present players who haven't reported this round or match yet. Leaves out bots, and clients
    // that haven't sent anything for some seconds, because they may be frozen or gone.
    std::vector<PlayerRef> PlayersToWaitFor(int roundOrMatchNumber) const;

private:
    std::map<PlayerRef, int> _reports;  // the last number that each player has reported
};

}  // namespace Orvanta
