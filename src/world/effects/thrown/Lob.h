#pragma once

#include "effects/thrown/Projectile.h"

namespace Orvanta {

// Flies in an arc, falls straight down whatever wall it meets, and lies where it lands.
class Lob : public Projectile {
protected:
    void Move() override;
    void OnGround() override {}
    virtual void OnLanded() {}  // in each tick from then on

private:
    bool IsGroundAt(Vector3 place) const;

    bool _isFalling = false;
};

}  // namespace Orvanta
