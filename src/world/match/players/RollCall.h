#pragma once

#include <map>
#include <vector>

#include "network/PlayerRef.h"

namespace Orvanta {

// Lets the authority wait until all clients have reached the same round or match. Each client reports the
// number that it has reached.
class RollCall {
public:
    void Report(PlayerRef player, int number) { _reports[player] = number; }
    // Returns the present players whose last report isn't the wanted number. Leaves out bots, and clients
    // that haven't sent anything for some seconds, because they may be frozen or gone.
    std::vector<PlayerRef> PlayersToWaitFor(int wantedNumber) const;

private:
    std::map<PlayerRef, int> _reports;  // the last number of each player
};

}  // namespace Orvanta
