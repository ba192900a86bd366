#pragma once

#include "effects/thrown/Projectile.h"
#include "effects/thrown/Seeker.h"

namespace Orvanta {

// Gets faster and faster, and hits all around wherever it ends.
class HomingMissile : public Projectile {
protected:
    virtual Vector3 Way();  // in the next tick

private:
    void Begin() override;
    void Move() override;
    bool OnHit(Agent& target) override;
    void OnGround() override;
    void End() override { Explode(); }

    float _speed = 0;
    Seeker _seeker;
};

}  // namespace Orvanta
