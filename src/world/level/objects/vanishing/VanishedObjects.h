#pragma once

#include <map>
#include <vector>

#include "core/GameInstance.h"
#include "level/objects/SharedLevelState.h"
#include "network/ReplicatedArray.h"
#include "network/TickTimer.h"

namespace Orvanta {

class VanishingObject;

// Replicates which objects of the level are gone, and which player took each of them. Every peer creates the
// same objects in the same order, so an object has the same number on all peers. Each scene in which levels
// are played has this component.
class VanishedObjects final : public NetworkBehaviour, Listeners<GamePhaseChangedEvent, PlatformObjectEvent> {
public:
    static inline PerGameInstance<Ref<VanishedObjects>> Instance;

    int Register(VanishingObject& object);  // returns the object's number
    // Returns false on clients, and for objects for which the replicated list has no room.
    bool CanVanish(int number) const { return HasStateAuthority() && size_t(number) < MaxSharedObjects; }
    // Called on the authority. Removes the object on all peers. With a `respawnInterval` of 0, the object
    // returns after the round, or when a runner dies if its ReturnsOnDeath is true.
    void SetGone(int number, PlayerRef taker, float respawnInterval);

private:
    void OnCreated() override { *Instance = this; }
    void OnEnabled() override { StartListening(); }
    void OnDisabled() override { StopListening(); }
    void Tick() override;
    void OnEvent(const GamePhaseChangedEvent& event) override;
    void OnEvent(const PlatformObjectEvent& event) override;
    void OnTakersChanged();
    template <class Predicate>
    void RestoreObjectsIf(const Predicate& isDue);

    // By the object's number: the player who took the object, or ByEffect if an effect destroyed it. Empty if
    // the object hasn't vanished.
    ReplicatedArray<PlayerRef, MaxSharedObjects> _takers{this, "_takers", &VanishedObjects::OnTakersChanged};
    static constexpr PlayerRef ByEffect{-1};

    std::vector<Ref<VanishingObject>> _objects;
    // The timers of all objects that are gone, by the object's number. Only used on the authority. The timer
    // of an object with a respawn interval of 0 doesn't run.
    std::map<int, TickTimer> _returnTimers;
};

}  // namespace Orvanta
