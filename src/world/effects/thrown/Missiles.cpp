#include "data/effects/EffectData.h"
#include "effects/thrown/Projectile.h"
#include "effects/thrown/Seeker.h"
#include "network/NetworkObject.h"
#include "objects/GameObject.h"
#include "simulation/hero/OVHeroController.h"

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
    // With his feet near its back or higher: a missile seeks the middle of a runner, and comes in lower.
    bool IsAbove(const Agent& target) const {
        constexpr float sunk = 0.3f;
        return target.Object().Position().y >= Object().Position().y - sunk;
    }
};
REGISTER_COMPONENT(RidingMissile)

class GuidedRidingMissile final : public RidingMissile {
    void Move() override {
        const Vector3 way = _seeker.Turn(Direction(), Object().Position(), NetObject()->InputAuthority(),
            Parameter("rotate_speed"), !Row().IgnoreNPC);
        Fly(way * Parameter("move_speed"));
    }

    Seeker _seeker;
};
REGISTER_COMPONENT(GuidedRidingMissile)

}  // namespace Orvanta
