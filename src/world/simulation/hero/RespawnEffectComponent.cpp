#include "simulation/hero/RespawnEffectComponent.h"

#include "core/Clock.h"
#include "match/players/AgentManager.h"
#include "objects/GameObject.h"
#include "simulation/hero/OVHeroController.h"
#include "tasks/Waits.h"

namespace Orvanta {

REGISTER_COMPONENT(RespawnEffectComponent)

// Waits until the player's runner has respawned. Then moves this component's object, which is a light, to the
// runner's new place.
Routine RespawnEffectComponent::Follow() {
    const auto hasRespawned = [this] { return AgentManager::Get(_playerRef) != nullptr; };
    co_await Until(hasRespawned);
    const Vector3 start = Object().Position();
    const Vector3 target = AgentManager::Get(_playerRef)->Object().Position();
    for (float fraction = 0; fraction < 1; fraction += Time().Delta() / _effectFollowTime) {
        Object().SetPosition(Lerp(start, target, fraction));
        co_await NextFrame();
    }
    Object().SetPosition(target);
    co_await Delay(_effectRemainTime);
    Object().SetActive(false);
}

}  // namespace Orvanta
