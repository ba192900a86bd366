#include <nlohmann/json.hpp>

#include "interfaces/Screens.h"
#include "match/countdown/CountdownSyncEvent.h"
#include "match/hud/HudEvents.h"
#include "match/players/RollCall.h"
#include "network/NetworkBehaviour.h"
#include "network/NetworkRunner.h"
#include "simulation/OV.h"

namespace Orvanta {

// Lets a round's countdown begin for all at once, when every person's game is ready for it. Nobody waits for bots, nor
// for ever.
class CountdownSyncManager final : public NetworkBehaviour, Listener<CountdownSyncEvent> {
    void Spawned() override { StartListening(); }
    void Despawned() override { StopListening(); }
    void Tick() override;
    void OnEvent(const CountdownSyncEvent& event) override;

    void OnReady(int round);
    RemoteCall<&CountdownSyncManager::OnReady> RPC_CountdownReady{this, From::Anyone, To::Authority};
    void StartCountDown(float seconds);
    RemoteCall<&CountdownSyncManager::StartCountDown> RPC_CountdownSync{this, From::Authority, To::All};

    bool AllAreReady() const;

    float SyncBuffer = 0.9f;  // seconds that the race begins after the countdown
    float _longestWait = 20;  // seconds
    TEMPLATE_FIELDS(SyncBuffer, _longestWait)

    RollCall _ready;      // for a round
    TickTimer _patience;  // runs while it waits for them
};
REGISTER_COMPONENT(CountdownSyncManager)

void CountdownSyncManager::OnEvent(const CountdownSyncEvent&) {
    TobBarUIEvent::Trigger(TobBarUIEvent::E::On);
    if (HasStateAuthority()) _patience = TickTimer::FromSeconds(_longestWait);
    if (Runner().IsPlayer()) RPC_CountdownReady(OV::GamePhaseManager->Get()->GetCurrentRound());
}

void CountdownSyncManager::OnReady(int round) {
    _ready.Report(Runner().Caller(), round);
}

bool CountdownSyncManager::AllAreReady() const {
    return _ready.Missing(OV::GamePhaseManager->Get()->GetCurrentRound()).empty();
}

void CountdownSyncManager::Tick() {
    if (!_patience.Running() || (!_patience.Expired() && !AllAreReady())) return;
    _patience = {};
    const float seconds = Screens->CountdownFrom() + SyncBuffer;
    OV::GamePhaseManager->Get()->ChangeState(GamePhase::Running, seconds);
    RPC_CountdownSync(seconds);
}

void CountdownSyncManager::StartCountDown(float seconds) {
    Screens->Open("InGameCountDownUI", {{"seconds", seconds}});
}

}  // namespace Orvanta
