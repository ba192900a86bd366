#pragma once

#include "level/objects/PlatformObjectEvent.h"
#include "match/phases/GamePhaseChangedEvent.h"
#include "network/NetworkBehaviour.h"

namespace Orvanta {

// The capacity of the replicated lists of objects that can vanish, of moving objects (see LevelClock), and of
// pressed groups. The level editor doesn't allow more objects than this in a map.
constexpr size_t MaxSharedObjects = 500;

// The base of components that replicate a state of the level. The state is reset after each round, and when a
// player who races alone starts over.
class SharedLevelState : public NetworkBehaviour, Listeners<GamePhaseChangedEvent, PlatformObjectEvent> {
protected:
    virtual void Reset() = 0;  // called on the authority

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
