#include <array>

#include "collision/Queries.h"
#include "data/effects/EffectData.h"
#include "effects/thrown/Projectile.h"
#include "network/NetworkObject.h"
#include "network/NetworkRunner.h"
#include "objects/GameObject.h"
#include "simulation/actor/Agent.h"

namespace Orvanta {

// Flies in an arc, falls down whatever wall it meets, and sticks to the ground until somebody steps on it. At first its own
// thrower is safe from it.
class StickySlime final : public Projectile {
    void Begin() override {
        Projectile::Begin();
        Face({Direction().x, 0});
        _checkOwnerDelay = TickTimer::FromSeconds(Parameter("activation_check_owner_delay"));
    }
    void Move() override {
        const Vector3 place = Object().Position();
        if (IsGroundAt(place)) return;
        if (!_isFalling && IsGroundAt(place + Velocity * Runner().DeltaTime())) {
            _isFalling = true;
            Velocity = {};
        }
        Velocity.y += Parameter("gravity");
        Object().Translate(Velocity * Runner().DeltaTime());
    }
    bool OnHit(Agent& target) override {
        return !(IsOwner(target) && !_checkOwnerDelay.Expired()) && Projectile::OnHit(target);
    }
    void OnGround() override {}

    bool IsGroundAt(Vector3 place) const {
        std::array<Ref<Collider>, 4> room;
        for (const Ref<Collider>& other : OverlapBox(place, Row().Size * 0.5f, "Ground", room))
            if (other && !other->IsTrigger()) return true;
        return false;
    }

    bool _isFalling = false;
    TickTimer _checkOwnerDelay;
};
REGISTER_COMPONENT(StickySlime)

}  // namespace Orvanta
