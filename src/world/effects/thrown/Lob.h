#pragma once

#include "effects/thrown/Projectile.h"

namespace Orvanta {

// A projectile that flies in an arc. If it hits a wall, it falls straight down. It stays where it lands.
class Lob : public Projectile {
protected:
    void Move() override;
    void OnGround() override {}
    virtual void OnLanded() {}  // called in each tick after the landing

private:
    bool IsGroundAt(Vector3 position) const;

    bool _isFalling = false;  // straight down, because the projectile has hit the ground or a wall
};

}  // namespace Orvanta
