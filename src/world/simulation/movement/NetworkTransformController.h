#pragma once

#include "collision/CollisionFlags.h"
#include "network/NetworkTransform.h"

namespace Orvanta {

// Moves something that is no runner among solids, such as a rolling ball.
class NetworkTransformController final : public NetworkTransform {
public:
    CollisionFlags Move(Vector3 speed);  // for one tick
};

}  // namespace Orvanta
