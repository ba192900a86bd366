#include "view/Camera.h"

#include <numbers>

namespace Orvanta {

namespace {
// For a point beside the camera, neither in front of it nor behind it, ToViewport uses this distance in front
// of the camera instead of 0. Otherwise it would divide by 0.
constexpr float MinDistance = 1e-4f;
}  // namespace

Vector2 Camera::HalfExtent(float distance) const {
    const float halfAngle = FieldOfView * std::numbers::pi_v<float> / 360;  // in radians
    const float halfHeight = Orthographic ? OrthographicSize : distance * std::tan(halfAngle);
    return {halfHeight * Aspect, halfHeight};
}

Vector3 Camera::ToViewport(Vector3 world) const {
    const Vector3 fromCamera = Rotation.Inverse() * (world - Position);
    const float distance = std::abs(fromCamera.z) < MinDistance ? MinDistance : fromCamera.z;
    const Vector2 half = HalfExtent(distance);
    return {0.5f + fromCamera.x / half.x / 2, 0.5f + fromCamera.y / half.y / 2, fromCamera.z};
}

Vector3 Camera::ToScreen(Vector3 world) const {
    return Scaled(ToViewport(world), {Screen.x, Screen.y, 1});
}

Vector3 Camera::ToWorld(Vector3 screenPoint) const {
    const Vector2 half = HalfExtent(screenPoint.z);
    const Vector3 fromCamera{(screenPoint.x / Screen.x * 2 - 1) * half.x,
        (screenPoint.y / Screen.y * 2 - 1) * half.y, screenPoint.z};
    return Position + Rotation * fromCamera;
}

Vector3 Camera::OnPlane(Vector2 screenPoint, float z) const {
    const Vector3 from = ToWorld({screenPoint.x, screenPoint.y, 0});
    const Vector3 lineOfSight = ToWorld({screenPoint.x, screenPoint.y, 1}) - from;
    if (std::abs(lineOfSight.z) < ShortestDirection) return Position;
    Vector3 intersection = from + lineOfSight * ((z - from.z) / lineOfSight.z);
    intersection.z = z;
    return intersection;
}

bool Camera::Sees(const Bounds& box) const {
    // Instead of the given box, compare a box around it with the view. The sides of this larger box are
    // parallel to the camera's axes.
    const Quaternion toCamera = Rotation.Inverse();
    const Vector3 center = toCamera * (box.Center - Position);
    const Vector3 half = HalfSizeOfRotatedBox(box.Size * 0.5f, toCamera);
    const float farSide = center.z + half.z;
    const bool isBehindCamera = farSide <= 0;
    if (isBehindCamera) return false;

    const Vector2 view = HalfExtent(farSide);  // the view is widest at the far side of the box
    return std::abs(center.x) - half.x < view.x && std::abs(center.y) - half.y < view.y;
}

}  // namespace Orvanta
