#include "collision/CapsuleMover.h"
#include "effects/status/BaseStatusEffect.h"
#include "simulation/movement/OVNetworkCharacterController.h"

namespace Orvanta {

// Draws two runners together, each to the other's middle, until they are closer than one is high. Who pulls himself
// is drawn to the place that was hit.
class PullingEffect final : public BaseStatusEffect {
    void Begin() override {
        _targetPullingSpeed = Parameter("target_pulling_speed");
        _ownerPullingSpeed = Parameter("owner_pulling_speed");
        _pulled = Flag("pulling_ground_target") && Data().Owner == Data().Target ? nullptr : &Target();
        if (_pulled) {
            KnockOff();
            SetForced(*_pulled, true);
        }
        IAgent* owner = Owner();
        if (_ownerPullingSpeed <= 0 || !owner) return;
        SetForced(*owner, true);
        owner->SetControllable(false);
    }
    void End() override {
        if (IAgent* owner = Owner(); owner && _ownerPullingSpeed > 0) {
            SetForced(*owner, false);
            owner->SetControllable(true);
        }
        if (!_pulled) return;
        SetForced(*_pulled, false);
        BackToNormal();
    }

    bool Expired() const override {
        const IAgent* owner = Owner();
        if (BaseStatusEffect::Expired() || !owner || !owner->NetworkCC()) return true;
        return (owner->Object().Position() - PlaceOfTarget()).Length() < HeightOf(owner);
    }
    void Tick() override {
        IAgent& owner = *Owner();
        const Vector3 from = PlaceOfTarget(), to = owner.Object().Position();
        if (_pulled) Pull(*_pulled, _targetPullingSpeed, to + Middle(&owner) - from);
        if (_ownerPullingSpeed > 0) Pull(owner, _ownerPullingSpeed, from + Middle(_pulled) - to);
    }

    static void Pull(const IAgent& agent, float speed, Vector3 way) {
        OVNetworkCharacterController* mover = agent.NetworkCC();
        if (!mover) return;
        mover->Velocity = way.Normalized() * speed;
        mover->IsForcedMovement = true;
    }
    static float HeightOf(const IAgent* agent) {
        return agent && agent->NetworkCC() ? agent->NetworkCC()->Controller().Height() : 0;
    }
    static Vector3 Middle(const IAgent* agent) { return Vector3::Up() * (HeightOf(agent) / 2); }
    Vector3 PlaceOfTarget() const { return _pulled ? _pulled->Object().Position() : Data().HitPosition; }

    IAgent* _pulled = nullptr;  // none if only the owner moves
    float _targetPullingSpeed = 0, _ownerPullingSpeed = 0;
};
REGISTER_STATUS_EFFECT(PullingEffect, BuffType::Pulling)

}  // namespace Orvanta
