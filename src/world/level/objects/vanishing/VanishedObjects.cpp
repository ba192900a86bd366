/*
 * Holds the shared record of which objects are gone. SetGone writes a taker and a timer on the
 * authority, and OnTakersChanged then brings each object in line with its entry by calling Vanish
 * or Return. Ticks, the end of a round and platform events all restore objects through
 * RestoreObjectsIf, each with its own condition.
 */
#include "level/objects/vanishing/VanishedObjects.h"

#include <algorithm>

#include "foundations/DebugPrint.h"
#include "level/objects/vanishing/VanishingObject.h"

namespace Orvanta {

REGISTER_COMPONENT(VanishedObjects)

int VanishedObjects::Register(VanishingObject& object) {
    // Compares for equality so that the warning appears once, for the first object beyond the
    // limit. That object still gets a number, but CanVanish returns false for it.
    if (_objects.size() == MaxSharedObjects)
        DebugPrint::LogWarning("LevelSpawner",
            "The level has more than {0} objects to take or break. The others can't vanish.",
            MaxSharedObjects);
    _objects.push_back(&object);
    return int(_objects.size()) - 1;
}

void VanishedObjects::SetGone(int number, PlayerRef taker, float respawnInterval) {
    const bool isDestroyedByEffect = !taker;
    // An empty entry means that the object is there, so a loss without a taker needs the special
    // value ByEffect.
    _takers.Set(size_t(number), isDestroyedByEffect ? ByEffect : taker);
    // The entry is needed even if its timer doesn't run, because RestoreObjectsIf only visits
    // objects that have one.
    _returnTimers[number] = respawnInterval > 0 ? TickTimer::FromSeconds(respawnInterval) : TickTimer{};
}

void VanishedObjects::Tick() {
    RestoreObjectsIf([this](int number) {
        const TickTimer timer = _returnTimers[number];
        return timer.Running() && timer.Expired();
    });
}

void VanishedObjects::OnEvent(const GamePhaseChangedEvent& event) {
    const auto isAnyObject = [](int) { return true; };
    if (event.Phase == GamePhase::RoundResult) RestoreObjectsIf(isAnyObject);
}

void VanishedObjects::OnEvent(const PlatformObjectEvent& event) {
    const bool returnsAll = event.EventType == PlatformObjectEvent::E::AllDead;
    // AllDead brings back everything. Other events leave objects such as the AstraShard gone,
    // whose ReturnsOnDeath is false.
    RestoreObjectsIf([&](int number) {
        const VanishingObject* object = _objects[size_t(number)].Get();
        return returnsAll || (object && object->ReturnsOnDeath());
    });
}

// Restores each vanished object for whose number `isDue` returns true.
template <class Predicate>
void VanishedObjects::RestoreObjectsIf(const Predicate& isDue) {
    if (!IsSpawned() || !HasStateAuthority()) return;
    const PlayerRef noTaker;
    std::erase_if(_returnTimers, [&](const auto& entry) {
        const int objectNumber = entry.first;
        if (!isDue(objectNumber)) return false;
        _takers.Set(size_t(objectNumber), noTaker);  // makes the object return on all peers
        return true;
    });
}

void VanishedObjects::OnTakersChanged() {
    for (size_t number = 0; number < std::min(_objects.size(), MaxSharedObjects); ++number) {
        VanishingObject* object = _objects[number].Get();
        if (!object) continue;
        const PlayerRef taker = _takers[number];
        const bool isGone{taker};
        // The authority has already hidden the object in VanishForAll, so IsGone() keeps it from
        // vanishing twice.
        if (isGone && !object->IsGone()) object->Vanish(taker == ByEffect ? PlayerRef() : taker);
        if (!isGone && object->IsGone()) object->Return();
    }
}

}  // namespace Orvanta
