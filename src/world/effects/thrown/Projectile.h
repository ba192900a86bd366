#pragma once

#include "effects/OVNetworkEffect.h"

namespace Orvanta {

// An effect that flies at the skill's "move_speed" until it hits an agent or solid ground. In every tick, the
// skill's "gravity" is added to its vertical velocity.
class Projectile : public OVNetworkEffect {
protected:
    void Begin() override;
    void Move() override;
    bool OnHit(Agent& target) override;
    void OnGround() override;
    void End() override;

    void Fly(Vector3 velocity);  // moves the effect for one tick

    Vector3 Velocity;
};

}  // namespace Orvanta
