#pragma once

#include "view/Camera.h"

namespace Orvanta {

// Closer to the camera, and smaller by as much: it looks the same there, but stands in front of what would cover it.
struct NearerPlace {
    // Cells, for what stands in the level's plane, with half of its depth.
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
