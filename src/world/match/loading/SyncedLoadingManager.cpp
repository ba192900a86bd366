#include "match/loading/SyncedLoadingManager.h"

#include <algorithm>

#include "foundations/DebugPrint.h"
#include "match/players/PlayerManager.h"
#include "network/NetworkRunner.h"
#include "tasks/Waits.h"

namespace Orvanta {

REGISTER_COMPONENT(SyncedLoadingManager)

Task<> SyncedLoadingManager::WaitForAll() {
    const Ref<SyncedLoadingManager> self = *Instance;
    if (!self || !self->IsSpawned() || self->AllSynced()) co_return;
    if (self->HasStateAuthority()) self->_waitTimer = TickTimer::FromSeconds(self->_longestLoad);
    if (self->Runner().IsPlayer()) self->RPC_ReportToServer(self->_matchNumber);
    const auto haveAllLoadedOrEnded = [self] { return !self || !self->IsSpawned() || self->AllSynced(); };
    co_await Until(haveAllLoadedOrEnded);
}

void SyncedLoadingManager::OnLoaded(int matchNumber) {
    _loadingReports.Report(Runner().Caller(), matchNumber);
}

// Lets the match begin when all clients have loaded it, or when the time is up.
void SyncedLoadingManager::Tick() {
    const bool isWaiting = _waitTimer.Running();  // true until the timer is reset below
    if (!HasStateAuthority() || !isWaiting) return;
    const std::vector<PlayerRef> loadingPlayers = _loadingReports.PlayersToWaitFor(_matchNumber);
    const auto isPerson = [](const Participant* player) { return !player->IsBot(); };
    // There is no time limit if only one person plays, because no other player has to wait.
    const bool hasTimeLimit = std::ranges::count_if(PlayerManager::ActivePlayers(), isPerson) > 1;
    const bool isTimeUp = hasTimeLimit && _waitTimer.Expired();
    if (!loadingPlayers.empty() && !isTimeUp) return;
    for (const PlayerRef player : loadingPlayers) {
        DebugPrint::LogError("SyncedLoadingManager", "Player {0} failed to load in time", player);
        Runner().Disconnect(player);
    }
    _waitTimer = {};
    _syncedMatch = _matchNumber;  // ends WaitForAll on all peers
}

}  // namespace Orvanta
