#include "effects/thrown/Lob.h"

#include <array>

#include "collision/Queries.h"
#include "data/effects/EffectData.h"
#include "network/NetworkRunner.h"
#include "objects/GameObject.h"

namespace Orvanta {

void Lob::Move() {
    const Vector3 place = Object().Position();
    if (IsGroundAt(place)) return OnLanded();
    if (!_isFalling && IsGroundAt(place + Velocity * Runner().DeltaTime())) {
        _isFalling = true;
        Velocity = {};
    }
    Velocity.y += Parameter("gravity");
    Object().Translate(Velocity * Runner().DeltaTime());
}

bool Lob::IsGroundAt(Vector3 place) const {
    std::array<Ref<Collider>, 4> room;
    for (const Ref<Collider>& other : OverlapBox(place, Row().Size * 0.5f, "Ground", room))
        if (other && !other->IsTrigger()) return true;
    return false;
}

}  // namespace Orvanta
