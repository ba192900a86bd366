#pragma once

#include "core/GameInstance.h"
#include "match/players/RollCall.h"
#include "network/NetworkBehaviour.h"
#include "network/TickTimer.h"
#include "tasks/Task.h"

namespace Orvanta {

// Keeps everybody behind the loading screen until all people have loaded the match's scene. Who stands still meanwhile comes
// later, to a runner that is already there. Who takes too long is out.
class SyncedLoadingManager final : public NetworkBehaviour {
public:
    static inline const PerGame<Ref<SyncedLoadingManager>> Instance;

    // The match with this number is being loaded here; the first is 1.
    void Begin(int match) { _match = match; }
    // This peer has loaded it. Over at once where there is no match.
    static Task<> WaitForAll();

private:
    void Spawned() override { *Instance = this; }
    void Tick() override;
    bool AllSynced() const { return _syncedMatch >= _match; }

    void OnLoaded(int match);
    RemoteCall<&SyncedLoadingManager::OnLoaded> RPC_ReportToServer{this, From::Anyone, To::Authority};

    Replicated<int> _syncedMatch{this, "_syncedMatch"};
    float _longestLoad = 30;  // seconds after the authority's own
    TEMPLATE_FIELDS(_longestLoad)

    int _match = 0;
    RollCall _loaded;
    TickTimer _patience;
};

}  // namespace Orvanta
