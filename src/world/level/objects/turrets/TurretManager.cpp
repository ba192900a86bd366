/*
 * Keeps the level's turrets in a list whose index is their number, and passes race events, ticks
 * and steps on to them. The phase event sets _isRunning, which decides whether ticks and the
 * restart after AllDead reach the turrets. A step comes in through OnStep, which finds the turret
 * by its number.
 */
#include "level/objects/turrets/TurretManager.h"

namespace Orvanta {

REGISTER_COMPONENT(TurretManager)

int TurretManager::Register(Turret& turret) {
    _turrets.push_back(&turret);
    return int(_turrets.size()) - 1;
}

void TurretManager::OnStep(int number, Turret::Step step) {
    // A negative number becomes a huge size_t, so this one comparison rejects it too.
    const bool isKnown = size_t(number) < _turrets.size();
    Turret* turret = isKnown ? _turrets[size_t(number)].Get() : nullptr;
    if (turret) turret->ApplyStep(step);
}

void TurretManager::SendMissedCalls() const {
    for (size_t number = 0; number < _turrets.size(); ++number) {
        const Turret* turret = _turrets[number].Get();
        // Turrets at rest are left out, because a new Step already has this status.
        const bool isActive = turret && turret->CurrentStep().Status != Turret::AtRest;
        if (isActive) RPC_OnStep(int(number), turret->CurrentStep());
    }
}

void TurretManager::OnEvent(const GamePhaseChangedEvent& event) {
    // Remembered so that turrets are reset only when the race stops running, not between two other
    // phases.
    const bool wasRunning = _isRunning;
    _isRunning = event.Phase == GamePhase::Running;
    if (_isRunning)
        StartTurrets();
    else if (wasRunning)
        ForEach([](Turret& turret) { turret.ApplyStep({.Status = Turret::AtRest}); });
}

void TurretManager::OnEvent(const PlatformObjectEvent& event) {
    if (_isRunning && event.EventType == PlatformObjectEvent::E::AllDead) StartTurrets();
}

void TurretManager::StartTurrets() {
    if (IsSpawned() && HasStateAuthority()) ForEach([](Turret& turret) { turret.OnRaceStart(); });
}

void TurretManager::Tick() {
    if (_isRunning) ForEach([](Turret& turret) { turret.OnRaceTick(); });
}

template <class Action>
void TurretManager::ForEach(const Action& action) {
    for (const Ref<Turret>& turret : _turrets)
        if (turret) action(*turret);
}

}  // namespace Orvanta
