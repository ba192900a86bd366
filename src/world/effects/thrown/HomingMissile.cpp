/*
 * Flies a missile by raising its speed and asking NextDirection for a new heading in each tick,
 * until a hit ends it.
 */
#include "effects/thrown/HomingMissile.h"

#include <algorithm>

#include "data/effects/EffectData.h"
#include "network/NetworkObject.h"
#include "network/NetworkRunner.h"
#include "objects/GameObject.h"

namespace Orvanta {

REGISTER_COMPONENT(HomingMissile)

void HomingMissile::Begin() {
    _speed = Parameter("move_speed");
}

void HomingMissile::Move() {
    const float speedGain = Parameter("move_acceleration") * Runner().DeltaTime();
    // A start speed above the maximum is cut down to it in the first tick.
    _speed = std::min(_speed + speedGain, Parameter("maximum_move_speed"));
    Fly(NextDirection() * _speed);
}

Vector3 HomingMissile::NextDirection() {
    return _seeker.Turn(Direction(), Object().Position(), NetObject()->InputAuthority(),
        Parameter("rotate_speed"), !TableRow().IgnoreNPC);
}

bool HomingMissile::OnHit(Agent& target) {
    if (IsFriendly(target)) return false;
    Finish(OVEffectState::Hit);
    return true;
}

// Unlike Projectile::OnGround, this doesn't check IgnoreGround, so the ground ends the missile
// regardless.
void HomingMissile::OnGround() {
    Finish(OVEffectState::Hit);
}

}  // namespace Orvanta
