#include <algorithm>

#include "collision/Queries.h"
#include "data/effects/EffectData.h"
#include "effects/OVNetworkEffect.h"
#include "network/NetworkRunner.h"
#include "objects/GameObject.h"
#include "simulation/actor/Agent.h"

namespace Orvanta {

// A ball that rolls along the ground, accelerates, and hits the agents in its way. It explodes at a wall,
// under a low ceiling, or when its time is over. If the ball was dropped straight down, it starts to roll on
// the first slope that it meets.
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

    float Radius() const { return TableRow().Size.x / 2; }
    CastHit FindGround(Vector3 direction, float maxDistance) const {
        return Raycast(Object().Position(), direction, maxDistance, "Ground");
    }
    bool IsBlocked(Vector3 direction) const {
        constexpr float minSteepness = 0.9f;  // 1 is a wall at a right angle to the direction
        const CastHit hit = FindGround(direction, Radius());
        return hit && -Dot(hit.Normal, direction) > minSteepness;
    }
    void MoveOutOfGround();
    CastHit FollowGround();

    float _speed = 0;
};
REGISTER_COMPONENT(RollingBall)

// If the ball starts inside the ground, moves it up or, if there is no room above, back towards the owner.
void RollingBall::MoveOutOfGround() {
    const Vector3 position = Object().Position();
    const bool isInGround = CheckBox(position, TableRow().Size * 0.5f, "Ground");
    if (!isInGround) return;
    const float distance = TableRow().Position.x;  // between the owner and the place where the ball appears
    const Vector3 up = Vector3::Up() * distance;
    const Vector3 back = -Direction() * distance;
    // There is room above if the ball's centre isn't in the ground there. If the lower part of the ball still
    // is, FollowGround lifts the ball.
    constexpr float centerHalfSize = 0.1f;  // cells
    const bool isFreeAbove = !CheckBox(position + up, Vector3::One() * centerHalfSize, "Ground");
    Object().Translate(isFreeAbove ? up : back);
}

void RollingBall::Move() {
    const float deltaTime = Runner().DeltaTime();
    _speed += Parameter("move_acceleration") * deltaTime;
    Object().Translate(Direction() * (_speed * deltaTime));
    const CastHit ground = FollowGround();

    // A ball that was dropped straight down has the direction (0, 0) until it meets a slope.
    const bool isRolling = Direction().x != 0;
    const bool isOnSlope = ground && ground.Normal.x != 0;
    if (!isRolling && isOnSlope) Face({ground.Normal.x < 0 ? -1.f : 1.f, 0});

    const bool isAtWall = IsBlocked(Direction());
    const bool isUnderLowCeiling = IsBlocked(Vector3::Up());
    if (isAtWall || isUnderLowCeiling) Finish(OVEffectState::Hit);
}

// Moves the ball up or down onto the ground, or lets it fall if the ground is too far below. Returns the
// ground that the ball has reached, if any.
CastHit RollingBall::FollowGround() {
    // For this effect, the skill's "gravity" is a constant speed, not an acceleration. It is negative.
    const float fallSpeed = -Parameter("gravity");
    const float fallDistance = fallSpeed * Runner().DeltaTime();
    const CastHit ground = FindGround(-Vector3::Up(), Radius() + fallDistance);
    const float heightChange = ground ? Radius() - ground.Distance : -fallDistance;
    Object().Translate(Vector3::Up() * heightChange);
    return ground;
}

}  // namespace Orvanta
