#include <algorithm>

#include "collision/Queries.h"
#include "data/effects/EffectData.h"
#include "effects/OVNetworkEffect.h"
#include "network/NetworkRunner.h"
#include "objects/GameObject.h"
#include "simulation/actor/Agent.h"

namespace Orvanta {

// Rolls along the ground, accelerates, and hits the agents in its way. It explodes at a wall, or when its
// time is over. A ball that falls straight down rolls off in the direction of the first slope that it meets.
class RollingBall final : public OVNetworkEffect {
    void Begin() override {
        _speed = Parameter("move_speed");
        Face({Direction().x, 0});
        GetOutOfGround();
    }
    void Move() override;
    bool OnHit(Agent& target) override {
        HitWithSkill(target);
        return true;
    }
    void End() override { Explode(Spare::NotItsOwner); }

    float Radius() const { return Row().Size.x / 2; }
    CastHit GroundTowards(Vector3 way, float length) const {
        return Raycast(Object().Position(), way, length, "Ground");
    }
    bool IsBlocked(Vector3 way) const {
        constexpr float steep = 0.9f;
        const CastHit hit = GroundTowards(way, Radius());
        return hit && Dot(hit.Normal, way) < -steep;
    }
    void GetOutOfGround();

    float _speed = 0;
};
REGISTER_COMPONENT(RollingBall)

// Moves a ball that starts inside the ground up, or back towards its owner if there is no room above.
void RollingBall::GetOutOfGround() {
    const Vector3 place = Object().Position(), up = Vector3::Up() * Row().Position.x;
    if (!CheckBox(place, Row().Size * 0.5f, "Ground")) return;
    const bool isFree = !CheckBox(place + up, Vector3::One() * 0.1f, "Ground");
    Object().Translate(isFree ? up : Direction() * -Row().Position.x);
}

void RollingBall::Move() {
    const float seconds = Runner().DeltaTime();
    _speed += Parameter("move_acceleration") * seconds;
    Object().Translate(Direction() * (_speed * seconds));

    const float falls = -Parameter("gravity") * seconds;
    const CastHit ground = GroundTowards(-Vector3::Up(), Radius() + falls);
    Object().Translate(Vector3::Up() * (ground ? Radius() - ground.Distance : -falls));
    if (ground && Direction().x == 0 && ground.Normal.x != 0) Face({ground.Normal.x < 0 ? -1.f : 1.f, 0});
    if (IsBlocked(Direction()) || IsBlocked(Vector3::Up())) Finish(OVEffectState::Hit);
}

}  // namespace Orvanta
