#pragma once

#include "view/Camera.h"

namespace Orvanta {

// A position that is closer to the camera, and a scale that makes an object look the same there. So the
// object is drawn in front of things that would cover it at its real position.
struct NearerPlace {
    // The number of cells by which an object must be closer, so that no ground beside it covers it.
    static constexpr float PastGround = 2;

    Vector3 Position;
    float Scale = 1;

    NearerPlace(const Camera& camera, Vector3 position, float distance) : Position(position) {
        if (distance == 0) return;
        const Vector3 original = camera.ToScreen(position), nearer = original - Vector3{0, 0, distance};
        const bool isTooClose = nearer.z < distance;
        if (isTooClose) return;
        Position = camera.ToWorld(nearer);
        Scale = camera.HalfExtent(nearer.z).y / camera.HalfExtent(original.z).y;
    }
};

}  // namespace Orvanta
