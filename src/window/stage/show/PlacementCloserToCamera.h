#pragma once

#include "view/Camera.h"

namespace Orvanta {

// Lets an object be drawn in front of things that would cover it. The object is moved closer to the camera
// and made smaller, so that it looks the same in the picture.
struct PlacementCloserToCamera {
    // A distance in cells. An object that is drawn this much closer to the camera isn't covered by the ground
    // beside it.
    static constexpr float DistanceInFrontOfGround = 2;

    Vector3 Position;
    float Scale = 1;

    PlacementCloserToCamera(const Camera& camera, Vector3 position, float distance) : Position(position) {
        if (distance == 0) return;
        const Vector3 original = camera.ToScreen(position), nearer = original - Vector3{0, 0, distance};
        const bool isTooClose = nearer.z < distance;
        if (isTooClose) return;
        Position = camera.ToWorld(nearer);
        Scale = camera.HalfExtent(nearer.z).y / camera.HalfExtent(original.z).y;
    }
};

}  // namespace Orvanta
