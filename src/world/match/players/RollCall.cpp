#include "match/players/RollCall.h"

#include "match/players/PlayerManager.h"
#include "network/NetworkRunner.h"

namespace Orvanta {

std::vector<PlayerRef> RollCall::Missing(int wanted) const {
    constexpr double longestSilence = 8;  // seconds; a client that loads sends packets more often
    std::vector<PlayerRef> missing;
    for (const Participant* player : PlayerManager::ActivePlayers()) {
        const PlayerRef ref = player->GetPlayerRef();
        const auto reached = _reached.find(ref);
        const bool isThere = reached != _reached.end() && reached->second == wanted;
        if (!player->IsBot() && !isThere && player->Runner().SecondsSilent(ref) <= longestSilence)
            missing.push_back(ref);
    }
    return missing;
}

}  // namespace Orvanta
