#include "effects/thrown/Projectile.h"
#include "level/objects/SavePointManager.h"
#include "simulation/actor/Agent.h"

namespace Orvanta {

// A missile that kills the agent that it hits.
class DeathMissile final : public Projectile {
    bool OnHit(Agent& target) override {
        ShowHitOn(target);
        SavePointManager::Kill(target);
        Finish(OVEffectState::Hit);
        return true;
    }
};
REGISTER_COMPONENT(DeathMissile)

}  // namespace Orvanta
