#pragma once

#include <vector>

#include "core/GameInstance.h"
#include "level/objects/PlatformObjectEvent.h"
#include "level/objects/turrets/Turret.h"
#include "match/phases/GamePhaseChangedEvent.h"
#include "network/NetworkBehaviour.h"

namespace Orvanta {

// Updates the turrets of a level in each tick. When the authority starts the next step of a turret, such as a
// shot, the clients receive it from here. Every peer creates the same turrets in the same order, so a turret
// has the same number on all peers. Each scene in which levels are played has this component.
class TurretManager final : public NetworkBehaviour, Listeners<GamePhaseChangedEvent, PlatformObjectEvent> {
public:
    static inline PerGameInstance<Ref<TurretManager>> Instance;

    int Register(Turret& turret);  // returns the turret's number

    void OnStep(int number, Turret::Step step);
    RemoteCall<&TurretManager::OnStep> RPC_OnStep{this, From::Authority, To::All};

private:
    void OnCreated() override { *Instance = this; }
    void OnEnabled() override { StartListening(); }
    void OnDisabled() override { StopListening(); }
    void SendMissedCalls() const override;
    void Tick() override;
    void OnEvent(const GamePhaseChangedEvent& event) override;
    void OnEvent(const PlatformObjectEvent& event) override;
    void StartTurrets();
    template <class Action>
    void ForEach(const Action& action);

    std::vector<Ref<Turret>> _turrets;
    bool _isRunning = false;
};

}  // namespace Orvanta
