#include "level/objects/spawned/OVOnHitboxBase.h"
#include "objects/GameObject.h"
#include "simulation/hero/OVHeroController.h"
#include "simulation/movement/BoostController.h"

namespace Orvanta {

using BoostController::KindType;

// An area that makes a runner faster for a while after the runner has touched it.
class OVBuffBoostArea final : public OVOnHitboxBase {
    bool OnHit(Agent& agent) override {
        BoostTrigger::StartBoost({.Kind = KindType::Buff, .Agent = agent});
        return true;
    }
};
REGISTER_COMPONENT(OVBuffBoostArea)

// An area that starts boosts of the kind Timing. At present, such boosts do nothing (see BoostController).
// After a runner has touched the area, a boost starts whenever the runner's movement state changes, except in
// the air and on walls.
//
// The area's template can contain an obstacle. While the obstacle is broken, the area is hidden and inactive.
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
        if (!isInAirOrOnWall) BoostTrigger::StartBoost({.Kind = KindType::Timing, .Agent = hero});
    }
    GameObject& Model() const { return *Object().Find("Model"); }

    Ref<OVOnHitboxBase> _blockObstacle;
};
REGISTER_COMPONENT(OVTimingBoostArea)

}  // namespace Orvanta
