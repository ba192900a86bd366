#include "match/players/RollCall.h"

#include "match/players/PlayerManager.h"

namespace Orvanta {

std::vector<PlayerRef> RollCall::Missing(int wanted) const {
    std::vector<PlayerRef> missing;
    for (const Participant* player : PlayerManager::ActivePlayers()) {
        const auto reached = _reached.find(player->GetPlayerRef());
        if (!player->IsBot() && (reached == _reached.end() || reached->second != wanted))
            missing.push_back(player->GetPlayerRef());
    }
    return missing;
}

}  // namespace Orvanta
