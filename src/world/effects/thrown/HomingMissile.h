#pragma once

#include "effects/thrown/Projectile.h"
#include "effects/thrown/Seeker.h"

namespace Orvanta {

// A missile that follows a target and accelerates. It explodes where it ends.
class HomingMissile : public Projectile {
protected:
    virtual Vector3 NextDirection();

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
