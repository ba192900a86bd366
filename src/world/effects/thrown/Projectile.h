#pragma once

#include "effects/OVNetworkEffect.h"

namespace Orvanta {

// Flies at the skill's "move_speed" until it meets solid ground or somebody, whom it hits. The skill's "gravity" bends its
// way; it is added in every tick.
class Projectile : public OVNetworkEffect {
protected:
    void Begin() override;
    void Move() override;
    bool OnHit(Agent& target) override;
    void OnGround() override;
    void End() override;

    void Fly(Vector3 velocity);  // for one tick

    Vector3 Velocity;
};

}  // namespace Orvanta
