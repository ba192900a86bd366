#include "level/objects/spawned/OVOnHitboxBase.h"
#include "objects/GameObject.h"
#include "simulation/hero/OVHeroController.h"
#include "simulation/movement/BoostController.h"

namespace Orvanta {

using BoostController::KindType;

// Lets the runner who touches it run faster for a while.
class OVBuffBoostArea final : public OVOnHitboxBase {
    bool OnHit(Agent& agent) override {
        BoostTrigger::StartBoost({KindType::Buff, agent});
        return true;
    }
};
REGISTER_COMPONENT(OVBuffBoostArea)

// After a runner has touched it, each change of the runner's movement state starts a Timing boost, unless the
// runner is then in the air or on a wall. If the area contains an obstacle, it is hidden and inactive while
// the obstacle is broken.
class OVTimingBoostArea final : public OVOnHitboxBase {
    void OnCreated() override {
        for (OVOnHitboxBase* other : Object().GetAll<OVOnHitboxBase>(Inactive::Include))
            if (other != this) _blockObstacle = other;
    }
    void Tick() override { Model().SetActive(!_blockObstacle || _blockObstacle->IsActivated()); }
    bool OnHit(Agent& agent) override {
        auto* hero = dynamic_cast<OVHeroController*>(&agent);
        if (!hero || !Model().ActiveSelf()) return false;
        hero->MovementStateChangedAction = [hero] { ClearTrigger(*hero); };
        return true;
    }
    // Despite its name, this function starts the boost.
    static void ClearTrigger(OVHeroController& hero) {
        using enum MovementStates;
        const MovementStates state = hero.MovementState;
        const bool isInAirOrOnWall =
            state == Falling || state == Jumping || state == WallJumping || state == WallSliding;
        if (!isInAirOrOnWall) BoostTrigger::StartBoost({KindType::Timing, hero});
    }
    GameObject& Model() const { return *Object().Find("Model"); }

    Ref<OVOnHitboxBase> _blockObstacle;
};
REGISTER_COMPONENT(OVTimingBoostArea)

}  // namespace Orvanta
