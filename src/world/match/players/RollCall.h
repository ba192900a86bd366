#pragma once

#include <map>
#include <vector>

#include "network/PlayerRef.h"

namespace Orvanta {

// Keeps the others waiting until all people have got as far: to the same round, or into the same match. For the
// authority; each peer says it of itself.
class RollCall {
public:
    void Report(PlayerRef player, int reached) { _reached[player] = reached; }
    // Of those who are here. Nobody waits for bots, nor for people whose games say nothing: they may stand still for a while, or
    // be gone for good.
    std::vector<PlayerRef> Missing(int wanted) const;

private:
    std::map<PlayerRef, int> _reached;  // the newest
};

}  // namespace Orvanta
