#pragma once

#include "core/Quaternion.h"
#include "objects/Component.h"

namespace Orvanta {

// Determines where a tutorial spawns a runner or highlights cells of the level. `sourcePosition` and
// `sourceRotation` are those of the player's runner.
class SpawnTarget : public Component {
public:
    virtual Vector3 GetTargetPosition(Vector3 sourcePosition) const = 0;
    virtual Quaternion GetTargetRotation(Quaternion sourceRotation) const { return sourceRotation; }
};

}  // namespace Orvanta
