/*
 * Works out afresh on each call whom to wait for, by comparing the participants in PlayerManager
 * with the numbers stored by Report.
 */
#include "match/players/RollCall.h"

#include "match/players/PlayerManager.h"
#include "network/NetworkRunner.h"

namespace Orvanta {

std::vector<PlayerRef> RollCall::PlayersToWaitFor(int roundOrMatchNumber) const {
    constexpr double maxSilence = 8;  // seconds; clients send packets more often, even while they load
    std::vector<PlayerRef> players;
    for (const Participant* player : PlayerManager::ActivePlayers()) {
        const PlayerRef ref = player->GetPlayerRef();
        const auto report = _reports.find(ref);
        // The numbers must be equal: a player who last reported 2 is still waited for when 3 is
        // asked for.
        const bool hasReported = report != _reports.end() && report->second == roundOrMatchNumber;
        const bool isResponding = player->Runner().SecondsSilent(ref) <= maxSilence;
        if (!player->IsBot() && !hasReported && isResponding) players.push_back(ref);
    }
    return players;
}

}  // namespace Orvanta
