#include "match/loading/SyncedLoadingManager.h"

#include <algorithm>

#include "foundations/DebugPrint.h"
#include "match/players/PlayerManager.h"
#include "network/NetworkRunner.h"
#include "tasks/Waits.h"

namespace Orvanta {

REGISTER_COMPONENT(SyncedLoadingManager)

Task<> SyncedLoadingManager::WaitForAll() {
    const Ref<SyncedLoadingManager> barrier = *Instance;
    if (!barrier || !barrier->IsSpawned() || barrier->AllSynced()) co_return;
    if (barrier->HasStateAuthority()) barrier->_patience = TickTimer::FromSeconds(barrier->_longestLoad);
    if (barrier->Runner().IsPlayer()) barrier->RPC_ReportToServer(barrier->_match);
    const auto isOpen = [barrier] { return !barrier || !barrier->IsSpawned() || barrier->AllSynced(); };
    co_await Until(isOpen);
}

void SyncedLoadingManager::OnLoaded(int match) {
    _loaded.Report(Runner().Caller(), match);
}

void SyncedLoadingManager::Tick() {
    if (!HasStateAuthority() || !_patience.Running()) return;
    const std::vector<PlayerRef> missing = _loaded.Missing(_match);
    const auto isPerson = [](const Participant* one) { return !one->IsBot(); };
    const bool keepsOthersWaiting = std::ranges::count_if(PlayerManager::ActivePlayers(), isPerson) > 1;
    if (!missing.empty() && !(keepsOthersWaiting && _patience.Expired())) return;
    for (const PlayerRef player : missing) {
        DebugPrint::LogError("SyncedLoadingManager", "Player {0} failed to load in time", player);
        Runner().Disconnect(player);
    }
    _patience = {};
    _syncedMatch = _match;
}

}  // namespace Orvanta
