#pragma once

#include <map>
#include <vector>

#include "core/GameInstance.h"
#include "level/objects/SharedLevelState.h"
#include "network/ReplicatedArray.h"
#include "network/TickTimer.h"

namespace Orvanta {

class VanishingObject;

// Replicates which objects of the level are gone, and which player took each. Part of the level's scene.
// Every peer creates the same objects in the same order, so a number identifies each object.
class VanishedObjects final : public NetworkBehaviour, Listeners<GamePhaseChangedEvent, PlatformObjectEvent> {
public:
    static inline const PerGame<Ref<VanishedObjects>> Instance;

    int Add(VanishingObject& object);  // returns the object's number
    // False on clients, and for objects that exceed the capacity of the replicated list.
    bool CanVanish(int number) const { return HasStateAuthority() && size_t(number) < MostShared; }
    void Add(int number, PlayerRef by, float seconds);

private:
    void OnCreated() override { *Instance = this; }
    void OnEnabled() override;
    void OnDisabled() override;
    void Tick() override;
    void OnEvent(const GamePhaseChangedEvent& event) override;
    void OnEvent(const PlatformObjectEvent& event) override;
    void OnGoneChanged();
    template <class Predicate>
    void ReturnWhere(const Predicate& isDue);

    // The player who took the object with this number, or empty if the object is there.
    ReplicatedArray<PlayerRef, MostShared> _gone{this, "_gone", &VanishedObjects::OnGoneChanged};
    static constexpr PlayerRef Nobody{-1};  // for objects that vanished without an agent

    std::vector<Ref<VanishingObject>> _objects;
    // Used on the authority. The timers don't run for objects that return only after the round.
    std::map<int, TickTimer> _returns;
};

}  // namespace Orvanta
