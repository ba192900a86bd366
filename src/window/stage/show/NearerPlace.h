#pragma once

#include "view/Camera.h"

namespace Orvanta {

// A position that is closer to the camera, and a scale that makes an object look the same there. The object
// is then drawn in front of what would cover it otherwise.
struct NearerPlace {
    // How many cells closer an object must be so that no ground beside it covers it.
    static constexpr float PastGround = 2;

    Vector3 At;
    float Size = 1;

    NearerPlace(const Camera& camera, Vector3 at, float by) : At(at) {
        if (by == 0) return;
        const Vector3 seen = camera.ToScreen(at), nearer = seen - Vector3{0, 0, by};
        if (nearer.z < by) return;
        At = camera.ToWorld(nearer);
        Size = camera.HalfExtent(nearer.z).y / camera.HalfExtent(seen.z).y;
    }
};

}  // namespace Orvanta
