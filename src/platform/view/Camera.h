#pragma once

#include "core/Bounds.h"
#include "core/Quaternion.h"

namespace Orvanta {

// The position, direction and lens from which the world is seen. Game rules use the camera even without a
// window, so its screen always has 1920 x 1080 points, with (0, 0) at the lower left. The window scales the
// picture to its own size.
struct Camera {
    Vector3 Position{0, 0, -10};
    Quaternion Rotation;
    float FieldOfView = 60;  // the vertical angle in degrees
    bool Orthographic = false;
    float OrthographicSize = 5;  // half of the visible height, in cells

    static constexpr Vector2 Screen{1920, 1080};
    static constexpr float Aspect = Screen.x / Screen.y;

    // Convert between points in the world and points on the screen. The z of a screen point is its distance
    // in front of the camera. Points behind the camera have a negative z.
    Vector3 ToScreen(Vector3 world) const;
    Vector3 ToWorld(Vector3 screenPoint) const;
    // Like ToScreen, but x and y are fractions of the screen's width and height: (0.5, 0.5) is its centre.
    Vector3 ToViewport(Vector3 world) const;
    // Returns the point in the world that has this z and is seen at a point of the screen. Returns the
    // camera's position if the line of sight through that point of the screen has the same z everywhere.
    Vector3 OnPlane(Vector2 screenPoint, float z = 0) const;

    // Returns half of the width and height that are visible at a distance in front of the camera.
    Vector2 HalfExtent(float distance) const;
    bool Sees(const Bounds& box) const;
};

}  // namespace Orvanta
