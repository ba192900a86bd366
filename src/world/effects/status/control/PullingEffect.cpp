#include "collision/CapsuleMover.h"
#include "effects/status/BaseStatusEffect.h"
#include "simulation/movement/OVNetworkCharacterController.h"

namespace Orvanta {

// Pulls the target and the owner of the buff towards each other, until they are closer than the owner's
// height. If the owner is also the target, because a hook has hit the ground, the owner is pulled to that
// place.
class PullingEffect final : public BaseStatusEffect {
    void Begin() override {
        _targetPullingSpeed = Parameter("target_pulling_speed");
        _ownerPullingSpeed = Parameter("owner_pulling_speed");
        _pulled = Flag("pulling_ground_target") && Data().Owner == Data().Target ? nullptr : &Target();
        if (_pulled) {
            KnockOff();
            SetForced(*_pulled, true);
        }
        Agent* owner = Owner();
        if (_ownerPullingSpeed <= 0 || !owner) return;
        SetForced(*owner, true);
        owner->Controllable = false;
    }
    void End() override {
        if (Agent* owner = Owner(); owner && _ownerPullingSpeed > 0) {
            SetForced(*owner, false);
            owner->Controllable = true;
        }
        if (!_pulled) return;
        SetForced(*_pulled, false);
        BackToNormal();
    }

    bool Expired() const override {
        const Agent* owner = Owner();
        if (BaseStatusEffect::Expired() || !owner) return true;
        return (owner->Object().Position() - PlaceOfTarget()).Length() < HeightOf(owner);
    }
    void Tick() override {
        Agent& owner = *Owner();
        const Vector3 from = PlaceOfTarget(), to = owner.Object().Position();
        if (_pulled) Pull(*_pulled, _targetPullingSpeed, to + Middle(&owner) - from);
        if (_ownerPullingSpeed > 0) Pull(owner, _ownerPullingSpeed, from + Middle(_pulled) - to);
    }

    static void Pull(const Agent& agent, float speed, Vector3 way) {
        agent.NetworkCC().Velocity = way.Normalized() * speed;
        agent.NetworkCC().IsForcedMovement = true;
    }
    static float HeightOf(const Agent* agent) { return agent ? agent->NetworkCC().Controller().Height() : 0; }
    static Vector3 Middle(const Agent* agent) { return Vector3::Up() * (HeightOf(agent) / 2); }
    Vector3 PlaceOfTarget() const { return _pulled ? _pulled->Object().Position() : Data().HitPosition; }

    Agent* _pulled = nullptr;  // null if only the owner moves
    float _targetPullingSpeed = 0, _ownerPullingSpeed = 0;
};
REGISTER_STATUS_EFFECT(PullingEffect, BuffType::Pulling)

}  // namespace Orvanta
