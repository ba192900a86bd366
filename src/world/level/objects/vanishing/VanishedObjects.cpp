#include "level/objects/vanishing/VanishedObjects.h"

#include "level/objects/vanishing/VanishingObject.h"

namespace Orvanta {

REGISTER_COMPONENT(VanishedObjects)

int VanishedObjects::Add(VanishingObject& object) {
    _objects.push_back(&object);
    return int(_objects.size()) - 1;
}

bool VanishedObjects::Add(int number, PlayerRef by, float seconds) {
    if (_gone.Size() == Most) return false;
    _gone.Set(number, by);
    _returns[number] = seconds > 0 ? TickTimer::FromSeconds(seconds) : TickTimer{};
    return true;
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
        return isDue(number) && _gone.Remove(number);
    });
}

void VanishedObjects::OnGoneChanged() {
    for (int number = 0; number < int(_objects.size()); ++number) {
        VanishingObject* object = _objects[size_t(number)].Get();
        const auto by = _gone.Find(number);
        if (object && by && !object->IsGone()) object->Vanish(*by);
        if (object && !by && object->IsGone()) object->Return();
    }
}

}  // namespace Orvanta
