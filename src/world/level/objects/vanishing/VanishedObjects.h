#pragma once

#include <map>
#include <vector>

#include "core/GameInstance.h"
#include "level/objects/SharedLevelState.h"
#include "network/ReplicatedArray.h"
#include "network/TickTimer.h"

namespace Orvanta {

class VanishingObject;

// Which things of the level are gone, and who has them. Part of the level's scene. Every peer builds the same objects in the
// same order, so their numbers are all that has to be shared.
class VanishedObjects final : public NetworkBehaviour, Listeners<GamePhaseChangedEvent, PlatformObjectEvent> {
public:
    static inline const PerGame<Ref<VanishedObjects>> Instance;

    int Add(VanishingObject& object);  // its number
    // On the authority. False for what has to stay, since the level has too many.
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

    // Who has the object of that number; none if it is there.
    ReplicatedArray<PlayerRef, MostShared> _gone{this, "_gone", &VanishedObjects::OnGoneChanged};
    static constexpr PlayerRef Nobody{-1};  // has it, but it is gone

    std::vector<Ref<VanishingObject>> _objects;
    std::map<int, TickTimer> _returns;  // on the authority; none: with the next round
};

}  // namespace Orvanta
