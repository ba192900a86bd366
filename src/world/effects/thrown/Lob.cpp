#include "effects/thrown/Lob.h"

#include <array>

#include "collision/Queries.h"
#include "data/effects/EffectData.h"
#include "network/NetworkRunner.h"
#include "objects/GameObject.h"

namespace Orvanta {

// Moves the projectile in an arc. If the next step would lead into a wall, a ceiling or the floor, the
// projectile falls straight down from there until it touches the ground.
void Lob::Move() {
    const Vector3 position = Object().Position();
    if (IsGroundAt(position)) return OnLanded();
    const Vector3 nextPosition = position + Velocity * Runner().DeltaTime();
    const bool hitsGround = !_isFalling && IsGroundAt(nextPosition);  // a wall, a ceiling or the floor
    if (hitsGround) {
        _isFalling = true;
        Velocity = {};
    }
    const float speedChangePerTick = Parameter("gravity");  // negative
    Velocity.y += speedChangePerTick;
    Object().Translate(Velocity * Runner().DeltaTime());
}

bool Lob::IsGroundAt(Vector3 position) const {
    std::array<Ref<Collider>, 4> buffer;
    for (const Ref<Collider>& other : OverlapBox(position, TableRow().Size * 0.5f, "Ground", buffer))
        if (other && !other->IsTrigger()) return true;
    return false;
}

}  // namespace Orvanta
