#include <set>

#include "data/effects/EffectData.h"
#include "effects/thrown/Projectile.h"
#include "simulation/actor/Agent.h"
#include "simulation/movement/BoostController.h"

namespace Orvanta {

// Does nothing itself, but bursts wherever it ends.
class FireBallThrowingEffect final : public Projectile {
    bool OnHit(Agent&) override {
        Finish(OVEffectState::Hit);
        return true;
    }
    void End() override {
        if (HasStateAuthority()) SpawnNext(Row().EndEffectId);
    }
};
REGISTER_COMPONENT(FireBallThrowingEffect)

// The burst. It throws back whoever it meets, and pushes friends on.
class FireBallCollisionEffect final : public OVNetworkEffect {
    bool OnHit(Agent& target) override {
        if (IsFriendly(target)) {
            BoostTrigger::StartBoost({BoostController::KindType::Timing, target});
            return true;
        }
        // Whom another burst has got when it meets him is spared, and also later.
        const bool isFirstTouch = _touched.insert(target.GetPlayerRef()).second;
        return isFirstTouch && !HasAnyOf(target, BuffsFor(target)) && HitOnce(target);
    }

    std::set<PlayerRef> _touched;
};
REGISTER_COMPONENT(FireBallCollisionEffect)

}  // namespace Orvanta
