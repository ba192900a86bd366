#include <set>

#include "data/effects/EffectData.h"
#include "effects/thrown/Projectile.h"
#include "simulation/actor/Agent.h"
#include "simulation/movement/BoostController.h"

namespace Orvanta {

// A fireball that does no damage itself. When it ends, it spawns its burst.
class FireBallThrowingEffect final : public Projectile {
    bool OnHit(Agent&) override {
        Finish(OVEffectState::Hit);
        return true;
    }
    void End() override {
        if (HasStateAuthority()) SpawnNext(TableRow().EndEffectId);
    }
};
REGISTER_COMPONENT(FireBallThrowingEffect)

// The burst of a fireball. It hits the agents that it touches, except members of its owner's team.
class FireBallCollisionEffect final : public OVNetworkEffect {
    bool OnHit(Agent& target) override {
        if (IsFriendly(target)) {
            BoostTrigger::StartBoost({BoostController::KindType::Timing, target});  // has no effect yet
            return true;
        }
        // Only the first touch counts. If the target still has the buffs of another burst at that moment,
        // this burst never hits it.
        const bool isFirstTouch = _touchedPlayers.insert(target.GetPlayerRef()).second;
        return isFirstTouch && !HasAnyBuff(target, BuffsFor(target)) && HitOnce(target);
    }

    std::set<PlayerRef> _touchedPlayers;
};
REGISTER_COMPONENT(FireBallCollisionEffect)

}  // namespace Orvanta
