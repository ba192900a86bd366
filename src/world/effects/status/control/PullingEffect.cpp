#include "collision/CapsuleMover.h"
#include "effects/status/BaseStatusEffect.h"
#include "simulation/movement/OVNetworkCharacterController.h"

namespace Orvanta {

// Pulls the target and the owner of the buff towards each other, until they are closer than the owner's
// height. If the owner has thrown a hook and hit the ground, the owner is also the target, and is pulled to
// the place of the hit.
class PullingEffect final : public BaseStatusEffect {
    void Begin() override {
        _targetPullingSpeed = Parameter("target_pulling_speed");
        _ownerPullingSpeed = Parameter("owner_pulling_speed");
        const bool pullsOwnerToGround =
            BoolParameter("pulling_ground_target") && Data().Owner == Data().Target;
        _pulledTarget = pullsOwnerToGround ? nullptr : &Target();
        if (_pulledTarget) {
            KnockOffWire();
            SetForcedMovement(*_pulledTarget, true);
        }
        Agent* owner = Owner();
        if (_ownerPullingSpeed <= 0 || !owner) return;
        SetForcedMovement(*owner, true);
        owner->Controllable = false;
    }
    void End() override {
        if (Agent* owner = Owner(); owner && _ownerPullingSpeed > 0) {
            SetForcedMovement(*owner, false);
            owner->Controllable = true;
        }
        if (!_pulledTarget) return;
        SetForcedMovement(*_pulledTarget, false);
        ResetCondition();
    }

    bool Expired() const override {
        const Agent* owner = Owner();
        if (BaseStatusEffect::Expired() || !owner) return true;
        return (owner->Object().Position() - TargetPosition()).Length() < HeightOf(owner);
    }
    void Tick() override {
        Agent& owner = *Owner();
        const Vector3 targetPosition = TargetPosition();
        const Vector3 ownerPosition = owner.Object().Position();
        const Vector3 toOwner = ownerPosition + HalfHeight(&owner) - targetPosition;
        const Vector3 toTarget = targetPosition + HalfHeight(_pulledTarget) - ownerPosition;
        if (_pulledTarget) Pull(*_pulledTarget, _targetPullingSpeed, toOwner);
        if (_ownerPullingSpeed > 0) Pull(owner, _ownerPullingSpeed, toTarget);
    }

    static void Pull(const Agent& agent, float speed, Vector3 direction) {
        agent.NetworkCC().Velocity = direction.Normalized() * speed;
        agent.NetworkCC().IsForcedMovement = true;
    }
    static float HeightOf(const Agent* agent) { return agent ? agent->NetworkCC().Controller().Height() : 0; }
    static Vector3 HalfHeight(const Agent* agent) { return Vector3::Up() * (HeightOf(agent) / 2); }
    Vector3 TargetPosition() const {
        return _pulledTarget ? _pulledTarget->Object().Position() : Data().HitPosition;
    }

    Agent* _pulledTarget = nullptr;  // null if only the owner moves
    float _targetPullingSpeed = 0, _ownerPullingSpeed = 0;
};
REGISTER_STATUS_EFFECT(PullingEffect, BuffType::Pulling)

}  // namespace Orvanta
