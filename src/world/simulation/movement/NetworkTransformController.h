#pragma once

#include "collision/CollisionFlags.h"
#include "network/NetworkTransform.h"

namespace Orvanta {

// Moves an object that isn't an agent, such as a rolling ball. Solid colliders stop it.
class NetworkTransformController final : public NetworkTransform {
public:
    CollisionFlags Move(Vector3 speed);  // moves for one tick
};

}  // namespace Orvanta
