#include "level/objects/turrets/Turret.h"

#include "level/objects/turrets/TurretManager.h"
#include "network/NetworkRunner.h"
#include "network/TickTimer.h"

namespace Orvanta {

void Turret::OnPlaced(LevelSpawner&, Vector2Int) {
    if (TurretManager* manager = TurretManager::Instance->Get()) _number = manager->Add(*this);
}

bool Turret::IsAuthority() {
    const TurretManager* manager = TurretManager::Instance->Get();
    return manager && manager->IsSpawned() && manager->HasStateAuthority();
}

void Turret::Tell(Step step) {
    step.Since = NetworkRunner::Current()->Tick();
    TurretManager::Instance->Get()->RPC_OnStep(_number, step);
}

void Turret::Take(const Step& step) {
    _step = step;
    OnStep();
}

float Turret::SecondsOfStep() const {
    return SecondsSince(_step.Since);
}

}  // namespace Orvanta
