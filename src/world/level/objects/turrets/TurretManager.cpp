#include "level/objects/turrets/TurretManager.h"

namespace Orvanta {

REGISTER_COMPONENT(TurretManager)

int TurretManager::Add(Turret& turret) {
    _turrets.push_back(&turret);
    return int(_turrets.size()) - 1;
}

void TurretManager::OnStep(int number, Turret::Step step) {
    Turret* turret = size_t(number) < _turrets.size() ? _turrets[size_t(number)].Get() : nullptr;
    if (turret) turret->Take(step);
}

void TurretManager::SendMissedCalls() const {
    for (size_t number = 0; number < _turrets.size(); ++number)
        if (const Turret* turret = _turrets[number].Get(); turret && turret->Now().Is)
            RPC_OnStep(int(number), turret->Now());
}

void TurretManager::OnEvent(const GamePhaseChangedEvent& event) {
    const bool wasRunning = std::exchange(_isRunning, event.Phase == GamePhase::Running);
    if (_isRunning) return Begin();
    if (wasRunning) ForEach([](Turret& turret) { turret.Take({}); });
}

void TurretManager::OnEvent(const PlatformObjectEvent& event) {
    if (_isRunning && event.EventType == PlatformObjectEvent::E::AllDead) Begin();
}

void TurretManager::Begin() {
    if (IsSpawned() && HasStateAuthority()) ForEach([](Turret& turret) { turret.Begin(); });
}

void TurretManager::Tick() {
    if (_isRunning) ForEach([](Turret& turret) { turret.Act(); });
}

template <class Action>
void TurretManager::ForEach(const Action& action) {
    for (const Ref<Turret>& turret : _turrets)
        if (turret) action(*turret);
}

}  // namespace Orvanta
