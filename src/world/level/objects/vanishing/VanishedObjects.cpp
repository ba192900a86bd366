#include "level/objects/vanishing/VanishedObjects.h"

#include <algorithm>

#include "foundations/DebugPrint.h"
#include "level/objects/vanishing/VanishingObject.h"

namespace Orvanta {

REGISTER_COMPONENT(VanishedObjects)

int VanishedObjects::Add(VanishingObject& object) {
    if (_objects.size() == MostShared)
        DebugPrint::LogWarning(
            "LevelSpawner", "Only the first {0} things can be taken or broken.", MostShared);
    _objects.push_back(&object);
    return int(_objects.size()) - 1;
}

void VanishedObjects::Add(int number, PlayerRef by, float seconds) {
    _gone.Set(size_t(number), by ? by : Nobody);
    _returns[number] = seconds > 0 ? TickTimer::FromSeconds(seconds) : TickTimer{};
}

void VanishedObjects::Tick() {
    ReturnWhere([this](int number) { return _returns[number].Running() && _returns[number].Expired(); });
}

void VanishedObjects::OnEnabled() {
    StartListening();
}

void VanishedObjects::OnDisabled() {
    StopListening();
}

void VanishedObjects::OnEvent(const GamePhaseChangedEvent& event) {
    if (event.Phase == GamePhase::RoundResult) ReturnWhere([](int) { return true; });
}

void VanishedObjects::OnEvent(const PlatformObjectEvent& event) {
    const bool isAll = event.EventType == PlatformObjectEvent::E::AllDead;
    ReturnWhere([&](int number) {
        const VanishingObject* object = _objects[size_t(number)].Get();
        return isAll || (object && object->ReturnsWithTheDead());
    });
}

template <class Predicate>
void VanishedObjects::ReturnWhere(const Predicate& isDue) {
    if (!IsSpawned() || !HasStateAuthority()) return;
    std::erase_if(_returns, [&](const auto& one) {
        const int number = one.first;
        if (!isDue(number)) return false;
        _gone.Set(size_t(number), {});
        return true;
    });
}

void VanishedObjects::OnGoneChanged() {
    for (size_t number = 0; number < std::min(_objects.size(), MostShared); ++number) {
        VanishingObject* object = _objects[number].Get();
        const PlayerRef by = _gone[number];
        if (object && by && !object->IsGone()) object->Vanish(by == Nobody ? PlayerRef() : by);
        if (object && !by && object->IsGone()) object->Return();
    }
}

}  // namespace Orvanta
