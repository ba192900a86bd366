#pragma once

#include "core/GameInstance.h"
#include "match/players/RollCall.h"
#include "network/NetworkBehaviour.h"
#include "network/TickTimer.h"
#include "tasks/Task.h"

namespace Orvanta {

// Keeps all peers behind the loading screen until every client has loaded the match's scene. Doesn't wait for
// clients that have stopped responding, but they can still enter the race later. Clients that take too long
// to load are disconnected.
class SyncedLoadingManager final : public NetworkBehaviour {
public:
    static inline PerGameInstance<Ref<SyncedLoadingManager>> Instance;

    // Called when this peer begins to load a match. The session's first match has the number 1.
    void Begin(int matchNumber) { _matchNumber = matchNumber; }
    // Reports that this peer has loaded the match, and waits for the others. The task is done at once if
    // there is no match.
    static Task<> WaitForAll();

private:
    void Spawned() override { *Instance = this; }
    void Tick() override;
    bool AllSynced() const { return _syncedMatch >= _matchNumber; }

    void OnLoaded(int matchNumber);
    RemoteCall<&SyncedLoadingManager::OnLoaded> RPC_ReportToServer{this, From::Anyone, To::Authority};

    Replicated<int> _syncedMatch{this, "_syncedMatch"};  // the last match that all clients have loaded
    float _longestLoad = 30;  // seconds that clients have after the authority has loaded
    TEMPLATE_FIELDS(_longestLoad)

    int _matchNumber = 0;      // the match that this peer loads or has loaded
    RollCall _loadingReports;  // the last match that each client has loaded
    TickTimer _waitTimer;      // runs while the authority waits for the clients
};

}  // namespace Orvanta
