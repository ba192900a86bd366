#include <algorithm>
#include <array>

#include "collision/Queries.h"
#include "data/effects/EffectData.h"
#include "effects/OVNetworkEffect.h"
#include "foundations/Parameters.h"
#include "network/NetworkObject.h"
#include "network/NetworkRunner.h"
#include "objects/GameObject.h"
#include "show/Visual.h"
#include "simulation/actor/Agent.h"
#include "simulation/movement/BoostController.h"

namespace Orvanta {

// A pad that falls to the ground in front of its owner, and then throws the agents that step on it into the
// air. Its lifetime begins when it has landed.
class JumpPad final : public OVNetworkEffect {
    bool IsHeavy() const override { return false; }
    void Begin() override;
    void Move() override;
    bool OnHit(Agent& target) override;
    void Render() override { Object().GetInChildren<Visual>()->Set("left", LifeTimer->RemainingSeconds()); }
    void End() override { ShowEndEffect(); }

    float HeightAboveGround() const;  // Unlimited if there is no ground below
    void Boost(Agent& target) const;

    float _downforcePerSec = 12;  // cells per second at which it falls
    TEMPLATE_FIELDS(_downforcePerSec)

    bool _hasLanded = false;  // stays true if the pad falls again, because the ground below has gone
    bool _isFalling = false;
};
REGISTER_COMPONENT(JumpPad)

// Lifts a pad that starts inside the ground, so that it falls onto the ground from above.
void JumpPad::Begin() {
    constexpr float distanceOutOfGround = 3;  // cells
    std::array<Ref<Collider>, 2> buffer;
    const Vector3 halfSize{0.5f, 0.5f, 0.5f};
    const Vector3 center = Object().Position() + Vector3::Up() * halfSize.y;
    const size_t touchedColliderCount = OverlapBox(center, halfSize, "Ground", buffer).size();
    // Each cell of the ground has its own collider. A pad inside the ground touches several of them. A pad
    // that touches only one may just be close to an edge of the ground.
    const bool isInGround = touchedColliderCount > 1;
    if (isInGround) Object().Translate(Vector3::Up() * distanceOutOfGround);
}

void JumpPad::Move() {
    constexpr float tolerance = 0.01f;
    const float height = HeightAboveGround();
    // A pad without ground below it stays in the air, and works there as if it had landed.
    const bool isGroundBelow = height < Unlimited;
    _isFalling = isGroundBelow && height > tolerance;
    if (_isFalling) {
        const float fallSpeed = _downforcePerSec;
        const float maxStep = fallSpeed * Runner().DeltaTime();
        Object().Translate(-Vector3::Up() * std::min(maxStep, height));
        // Restart the timer in each tick of the first fall, so that the lifetime begins with the landing.
        if (!_hasLanded) LifeTimer = TickTimer::FromSeconds(TableRow().LifeTime);
    } else {
        _hasLanded = true;
    }
}

float JumpPad::HeightAboveGround() const {
    const CastHit ground = Raycast(Object().Position(), -Vector3::Up(), Unlimited, "Ground");
    return ground ? ground.Distance - TableRow().Size.y / 2 : Unlimited;
}

// Throws the agent into the air, and gives the skill's buffs to the agent and to the pad's owner. Does
// nothing if the agent still has the buffs from an earlier touch.
bool JumpPad::OnHit(Agent& target) {
    const bool isForTarget = IsOwner(target) || !GetBool(Parameters(), "only_owner");
    if (!_hasLanded || _isFalling || !isForTarget) return false;
    const BuffList buffs = BuffsFor(target);
    if (HasAnyBuff(target, buffs)) return false;
    target.ApplyEffects(buffs);
    GiveBuffsToOwner();
    Boost(target);
    ShowHitAt(Object().Position());
    return true;
}

void JumpPad::Boost(Agent& target) const {
    Vector3 velocity = GetVector3(Parameters(),
        IsOwner(target) ? "additional_owner_boost_velocity" : "additional_other_boost_velocity");
    velocity.x *= target.Object().Forward().x;
    BoostTrigger::StartBoost({BoostController::KindType::SmallBoost, target, velocity});
}

}  // namespace Orvanta
