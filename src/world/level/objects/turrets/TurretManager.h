#pragma once

#include <vector>

#include "core/GameInstance.h"
#include "level/objects/PlatformObjectEvent.h"
#include "level/objects/turrets/Turret.h"
#include "match/phases/GamePhaseChangedEvent.h"
#include "network/NetworkBehaviour.h"

namespace Orvanta {

// Calls the turrets of a level in each tick, and sends their steps to clients. Part of the level's scene.
// Every peer creates the same turrets in the same order, so a number identifies each turret.
class TurretManager final : public NetworkBehaviour, Listeners<GamePhaseChangedEvent, PlatformObjectEvent> {
public:
    static inline const PerGame<Ref<TurretManager>> Instance;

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
