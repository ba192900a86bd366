#include "data/effects/EffectData.h"
#include "effects/thrown/Projectile.h"
#include "effects/thrown/Seeker.h"
#include "network/NetworkObject.h"
#include "objects/GameObject.h"
#include "simulation/hero/OVHeroController.h"

namespace Orvanta {

// A missile on which runners can jump. Runners who touch it from above bounce off instead of being hit.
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
    // Returns true if the agent comes from above: its feet are higher than the missile, or only slightly
    // lower.
    bool IsAbove(const Agent& target) const {
        constexpr float tolerance = 0.3f;  // cells
        return target.Object().Position().y >= Object().Position().y - tolerance;
    }
};
REGISTER_COMPONENT(RidingMissile)

class GuidedRidingMissile final : public RidingMissile {
    void Move() override {
        const Vector3 direction = _seeker.Turn(Direction(), Object().Position(),
            NetObject()->InputAuthority(), Parameter("rotate_speed"), !TableRow().IgnoreNPC);
        Fly(direction * Parameter("move_speed"));
    }

    Seeker _seeker;
};
REGISTER_COMPONENT(GuidedRidingMissile)

}  // namespace Orvanta
