#include "effects/thrown/Projectile.h"

#include "data/effects/EffectData.h"
#include "network/NetworkRunner.h"
#include "objects/GameObject.h"

namespace Orvanta {

void Projectile::Begin() {
    Velocity = Direction() * Parameter("move_speed");
}

void Projectile::Move() {
    Velocity.y += Parameter("gravity");
    Fly(Velocity);
}

void Projectile::Fly(Vector3 velocity) {
    Object().Translate(velocity * Runner().DeltaTime());
    if (velocity.Length() > 0) Face(velocity.Normalized());
}

bool Projectile::OnHit(Agent& target) {
    HitWithSkill(target);
    Finish(OVEffectState::Hit);
    return true;
}

void Projectile::OnGround() {
    if (TableRow().IgnoreGround) return;
    ShowHitAt(Object().Position());
    Finish(OVEffectState::Hit);
}

void Projectile::End() {
    if (EffectState == OVEffectState::Hit) ShowEndEffect();
}

// --------------------------------------------------------------------- projectiles without code of their own

// A throwing weapon that binds the legs of its target.
class Bola final : public Projectile {};
REGISTER_COMPONENT(Bola)

// Used for the ink ball and the cannonball.
class ThrowingBall final : public Projectile {};
REGISTER_COMPONENT(ThrowingBall)

}  // namespace Orvanta
