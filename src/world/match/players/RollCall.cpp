#include "match/players/RollCall.h"

#include "match/players/PlayerManager.h"
#include "network/NetworkRunner.h"

namespace Orvanta {

std::vector<PlayerRef> RollCall::Missing(int wantedNumber) const {
    constexpr double maxSilence = 8;  // seconds; a client that loads sends packets more often
    std::vector<PlayerRef> missing;
    for (const Participant* player : PlayerManager::ActivePlayers()) {
        const PlayerRef ref = player->GetPlayerRef();
        const auto report = _reports.find(ref);
        const bool hasReported = report != _reports.end() && report->second == wantedNumber;
        const bool isResponding = player->Runner().SecondsSilent(ref) <= maxSilence;
        if (!player->IsBot() && !hasReported && isResponding) missing.push_back(ref);
    }
    return missing;
}

}  // namespace Orvanta
