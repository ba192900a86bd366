#include "collision/CapsuleMover.h"
#include "data/effects/EffectData.h"
#include "effects/Aim.h"
#include "effects/thrown/Projectile.h"
#include "foundations/Parameters.h"
#include "network/NetworkRunner.h"
#include "objects/GameObject.h"
#include "show/Line.h"
#include "simulation/actor/Agent.h"
#include "simulation/input/InputController.h"
#include "simulation/movement/OVNetworkCharacterController.h"

namespace Orvanta {

// Doze's dance, which makes the agents around her dance as well. They only start after the activation delay,
// so they are still dancing when Doze can run again.
class DozeActiveSkill final : public OVNetworkEffect {
    void Begin() override { GiveBuffsToOwner("buff_id", "buff_duration"); }
    void Move() override {
        if (_hasFascinated) return;
        _hasFascinated = true;
        HitAllAround(TableRow().Size);
    }

    bool _hasFascinated = false;
};
REGISTER_COMPONENT(DozeActiveSkill)

// A hook on a rope. It flies to the agent ahead that is nearest to the player's aim, and pulls this agent to
// the hook's owner. If the skill has "pulling_ground_target", a hook that hits the ground pulls its owner
// there.
class PullingHook final : public Projectile {
    void Begin() override {
        if (const Agent* owner = Owner()) {
            auto* input = owner->Object().Get<InputController>();
            _target = FindTarget(TableRow(), *owner, input ? input->TakeAim() : Vector2{});
        }
        Projectile::Begin();
    }
    void Move() override {
        if (_target && _target->IsTargetOn()) {
            const Vector3 middle = _target->Object().Position() + _target->NetworkCC().Controller().Offset();
            Velocity = (middle - Object().Position()).Normalized() * Parameter("move_speed");
        }
        Fly(Velocity);
    }
    void OnGround() override {
        if (GetBool(Parameters(), "pulling_ground_target")) GiveBuffsToOwner("buff_id", "buff_duration");
        Projectile::OnGround();
    }
    void Render() override {
        const Agent* owner = Owner();
        Line* rope = Object().GetInChildren<Line>();
        if (owner && rope)
            rope->Points = {
                owner->Object().Position() + owner->NetworkCC().Controller().Offset(), Object().Position()};
    }

    Ref<Agent> _target;
};
REGISTER_COMPONENT(PullingHook)

}  // namespace Orvanta
