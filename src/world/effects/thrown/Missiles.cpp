#include "collision/CapsuleMover.h"
#include "effects/thrown/Projectile.h"
#include "effects/thrown/Seeker.h"
#include "network/NetworkObject.h"
#include "objects/GameObject.h"
#include "simulation/hero/OVHeroController.h"
#include "simulation/movement/OVNetworkCharacterController.h"

namespace Orvanta {

// Who meets it from above bounces off it; it hurts only from below.
class RidingMissile : public Projectile {
protected:
    bool OnHit(Agent& target) override {
        if (IsFriendly(target)) return false;
        if (!IsAbove(target)) {
            HitWithSkill(target);
        } else if (auto* hero = dynamic_cast<OVHeroController*>(&target)) {
            hero->JumpByNpc();
            ShowHitAt(Object().Position());
        }
        Finish(OVEffectState::Hit);
        return true;
    }

private:
    // By far more than half of his height: one rides on missiles more easily than one is hit by them.
    bool IsAbove(const Agent& target) const {
        constexpr float sunk = 0.5f;
        const float top = Object().Get<Collider>()->WorldBounds().Max().y - sunk;
        const float half = target.NetworkCC().Controller().Offset().y;
        return target.Object().Position().y + 2 * half >= top;
    }
};
REGISTER_COMPONENT(RidingMissile)

class GuidedRidingMissile final : public RidingMissile {
    void Move() override {
        const Vector3 way = _seeker.Turn(
            Direction(), Object().Position(), NetObject()->InputAuthority(), Parameter("rotate_speed"));
        Fly(way * Parameter("move_speed"));
    }

    Seeker _seeker;
};
REGISTER_COMPONENT(GuidedRidingMissile)

}  // namespace Orvanta
