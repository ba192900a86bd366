#include "match/loading/SyncedLoadingManager.h"

#include "foundations/DebugPrint.h"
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
    std::vector<PlayerRef> missing = _loaded.Missing(_match);
    std::erase_if(missing, [this](PlayerRef player) {
        const bool isLost = _patience.Expired() || Runner().SecondsSilent(player) > _longestSilence;
        if (!isLost) return false;
        DebugPrint::LogError("SyncedLoadingManager", "Player {0} failed to load in time", player);
        Runner().Disconnect(player);
        return true;
    });
    if (!missing.empty()) return;
    _patience = {};
    _syncedMatch = _match;
}

}  // namespace Orvanta
