#pragma once

#include "level/objects/PlatformObjectEvent.h"
#include "match/phases/GamePhaseChangedEvent.h"
#include "network/NetworkBehaviour.h"

namespace Orvanta {

// So many of a level's things can be gone, set off or pressed at once, each kind of these by itself. The level editor allows
// fewer things in all.
constexpr size_t MostShared = 500;

// What all peers know of a level's things beyond where they are. Begins anew with each round, and when somebody who races
// alone starts over.
class SharedLevelState : public NetworkBehaviour, Listeners<GamePhaseChangedEvent, PlatformObjectEvent> {
protected:
    virtual void Reset() = 0;  // on the authority

private:
    void OnEnabled() final { StartListening(); }
    void OnDisabled() final { StopListening(); }
    void OnEvent(const GamePhaseChangedEvent& event) final {
        if (event.Phase == GamePhase::RoundResult) ResetForAll();
    }
    void OnEvent(const PlatformObjectEvent& event) final {
        if (event.EventType == PlatformObjectEvent::E::AllDead) ResetForAll();
    }
    void ResetForAll() {
        if (IsSpawned() && HasStateAuthority()) Reset();
    }
};

}  // namespace Orvanta
