#include <algorithm>

#include "collision/Queries.h"
#include "data/effects/EffectData.h"
#include "effects/OVNetworkEffect.h"
#include "network/NetworkRunner.h"
#include "objects/GameObject.h"
#include "simulation/actor/Agent.h"

namespace Orvanta {

// A ball that rolls along the ground, accelerates, and hits the agents in its way. It explodes at a wall, or
// when its time is over. A ball that falls straight down rolls off in the direction of the first slope that
// it meets.
class RollingBall final : public OVNetworkEffect {
    void Begin() override {
        _speed = Parameter("move_speed");
        Face({Direction().x, 0});
        MoveOutOfGround();
    }
    void Move() override;
    bool OnHit(Agent& target) override {
        HitWithSkill(target);
        return true;
    }
    void End() override { Explode(OwnerImmunity::None); }

    float Radius() const { return Row().Size.x / 2; }
    CastHit FindGround(Vector3 direction, float maxDistance) const {
        return Raycast(Object().Position(), direction, maxDistance, "Ground");
    }
    bool IsBlocked(Vector3 direction) const {
        constexpr float minSteepness = 0.9f;  // 1 is a wall at a right angle to the direction
        const CastHit hit = FindGround(direction, Radius());
        return hit && -Dot(hit.Normal, direction) > minSteepness;
    }
    void MoveOutOfGround();

    float _speed = 0;
};
REGISTER_COMPONENT(RollingBall)

// Moves a ball that starts inside the ground up, or back towards its owner if there is no room above.
void RollingBall::MoveOutOfGround() {
    const float distanceToOwner = Row().Position.x;
    const Vector3 position = Object().Position(), up = Vector3::Up() * distanceToOwner;
    if (!CheckBox(position, Row().Size * 0.5f, "Ground")) return;
    const bool isFreeAbove = !CheckBox(position + up, Vector3::One() * 0.1f, "Ground");
    Object().Translate(isFreeAbove ? up : -Direction() * distanceToOwner);
}

void RollingBall::Move() {
    const float deltaTime = Runner().DeltaTime();
    _speed += Parameter("move_acceleration") * deltaTime;
    Object().Translate(Direction() * (_speed * deltaTime));

    const float fallDistance = -Parameter("gravity") * deltaTime;
    const CastHit ground = FindGround(-Vector3::Up(), Radius() + fallDistance);
    Object().Translate(Vector3::Up() * (ground ? Radius() - ground.Distance : -fallDistance));
    const bool wasDropped = Direction().x == 0;
    if (wasDropped && ground && ground.Normal.x != 0) Face({ground.Normal.x < 0 ? -1.f : 1.f, 0});
    if (IsBlocked(Direction()) || IsBlocked(Vector3::Up())) Finish(OVEffectState::Hit);
}

}  // namespace Orvanta
