#pragma once

#include "core/Quaternion.h"
#include "objects/Component.h"

namespace Orvanta {

// A place in the race, which can depend on where the player's runner is.
class SpawnTarget : public Component {
public:
    virtual Vector3 GetTargetPosition(Vector3 sourcePosition) const = 0;
    virtual Quaternion GetTargetRotation(Quaternion sourceRotation) const { return sourceRotation; }
};

}  // namespace Orvanta
