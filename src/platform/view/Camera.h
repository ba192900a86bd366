#pragma once

#include "core/Bounds.h"
#include "core/Quaternion.h"

namespace Orvanta {

// How the world is seen. Rules ask it with and without a window, so its screen is always 1920 x 1080 points,
// from (0, 0) at the lower left; the window scales what it draws.
struct Camera {
    Vector3 Position{0, 0, -10};
    Quaternion Rotation;
    float FieldOfView = 60;  // from the lower to the upper edge, in degrees
    bool Orthographic = false;
    float OrthographicSize = 5;  // half of the height that is seen

    static constexpr Vector2 Screen{1920, 1080};
    static constexpr float Aspect = Screen.x / Screen.y;

    // A point on the screen, with its distance in front of the camera as z: negative behind it.
    Vector3 ToScreen(Vector3 world) const;
    Vector3 ToWorld(Vector3 screenPoint) const;
    // The same point as a share of the screen: (0.5, 0.5) is its centre.
    Vector3 ToViewport(Vector3 world) const;
    // Where the line of sight through a screen point meets the level's plane, or another one that faces the
    // same way. A line of sight that runs along the plane meets it nowhere and gives the camera's own place.
    Vector3 OnPlane(Vector2 screenPoint, float z = 0) const;

    // Half of the width and height that are seen at a distance in front of the camera.
    Vector2 HalfExtent(float distance) const;
    bool Sees(const Bounds& box) const;
};

}  // namespace Orvanta
