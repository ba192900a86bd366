/*
 * Connects a turret to the level's TurretManager: placement gives it a number, StartStep sends a
 * step under that number, and ApplyStep stores the step and lets the subclass show it.
 */
#include "level/objects/turrets/Turret.h"

#include "level/objects/turrets/TurretManager.h"
#include "network/NetworkRunner.h"
#include "network/TickTimer.h"

namespace Orvanta {

void Turret::OnPlaced(LevelSpawner&, Vector2Int) {
    if (TurretManager* manager = TurretManager::Instance->Get()) _number = manager->Register(*this);
}

bool Turret::IsAuthority() {
    const TurretManager* manager = TurretManager::Instance->Get();
    return manager && manager->IsSpawned() && manager->HasStateAuthority();
}

void Turret::StartStep(Step step) {
    // Stamped before sending, so StepAge counts from the authority's tick, not from the arrival.
    step.StartTick = NetworkRunner::Current()->Tick();
    TurretManager::Instance->Get()->RPC_OnStep(_number, step);
}

void Turret::ApplyStep(const Step& step) {
    _step = step;
    OnStepStarted();
}

float Turret::StepAge() const {
    return SecondsSince(_step.StartTick);
}

}  // namespace Orvanta
