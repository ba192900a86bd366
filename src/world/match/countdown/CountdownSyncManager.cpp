#include <nlohmann/json.hpp>

#include "interfaces/Screens.h"
#include "match/countdown/CountdownSyncEvent.h"
#include "match/hud/HudEvents.h"
#include "match/players/RollCall.h"
#include "network/NetworkBehaviour.h"
#include "network/NetworkRunner.h"
#include "simulation/OV.h"

namespace Orvanta {

// Starts the countdown of a round on all peers at the same time, once every client is ready or the time limit
// has expired.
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

    float SyncBuffer = 0.9f;  // seconds before the countdown, in which the start reaches the clients
    float _longestWait = 20;  // for the clients, in seconds
    TEMPLATE_FIELDS(SyncBuffer, _longestWait)

    RollCall _readyRounds;  // the round that each client is ready for
    TickTimer _waitLimit;   // runs while the authority waits for the clients
};
REGISTER_COMPONENT(CountdownSyncManager)

void CountdownSyncManager::OnEvent(const CountdownSyncEvent&) {
    TobBarUIEvent::Trigger(TobBarUIEvent::E::On);
    if (HasStateAuthority()) _waitLimit = TickTimer::FromSeconds(_longestWait);
    if (Runner().IsPlayer()) RPC_CountdownReady(OV::GamePhaseManager->Get()->GetCurrentRound());
}

void CountdownSyncManager::OnReady(int round) {
    _readyRounds.Report(Runner().Caller(), round);
}

bool CountdownSyncManager::AllAreReady() const {
    return _readyRounds.PlayersToWaitFor(OV::GamePhaseManager->Get()->GetCurrentRound()).empty();
}

void CountdownSyncManager::Tick() {
    const bool isWaiting = _waitLimit.Running();
    if (!isWaiting) return;
    const bool canStart = _waitLimit.Expired() || AllAreReady();
    if (!canStart) return;
    _waitLimit = {};
    const float seconds = Screens->CountdownFrom() + SyncBuffer;
    OV::GamePhaseManager->Get()->ChangeStateAfter(seconds, GamePhase::Running);
    RPC_CountdownSync(seconds);
}

void CountdownSyncManager::StartCountDown(float seconds) {
    Screens->Open("InGameCountDownUI", {{"seconds", seconds}});
}

}  // namespace Orvanta
