#include "view/Camera.h"

#include <numbers>

namespace Orvanta {

namespace {
// Points in the plane of the camera have no position on the screen. This minimum gives them a finite one, far
// outside.
constexpr float NearestDistance = 1e-4f;
}  // namespace

Vector2 Camera::HalfExtent(float distance) const {
    const float height =
        Orthographic ? OrthographicSize : distance * std::tan(FieldOfView * std::numbers::pi_v<float> / 360);
    return {height * Aspect, height};
}

Vector3 Camera::ToViewport(Vector3 world) const {
    const Vector3 seen = Rotation.Inverse() * (world - Position);
    const float distance = std::abs(seen.z) < NearestDistance ? NearestDistance : seen.z;
    const Vector2 half = HalfExtent(distance);
    return {0.5f + seen.x / half.x / 2, 0.5f + seen.y / half.y / 2, seen.z};
}

Vector3 Camera::ToScreen(Vector3 world) const {
    return Scaled(ToViewport(world), {Screen.x, Screen.y, 1});
}

Vector3 Camera::ToWorld(Vector3 screenPoint) const {
    const Vector2 half = HalfExtent(screenPoint.z);
    const Vector3 seen{(screenPoint.x / Screen.x * 2 - 1) * half.x,
        (screenPoint.y / Screen.y * 2 - 1) * half.y, screenPoint.z};
    return Position + Rotation * seen;
}

Vector3 Camera::OnPlane(Vector2 screenPoint, float z) const {
    const Vector3 from = ToWorld({screenPoint.x, screenPoint.y, 0});
    const Vector3 sight = ToWorld({screenPoint.x, screenPoint.y, 1}) - from;
    if (std::abs(sight.z) < ShortestDirection) return Position;
    Vector3 met = from + sight * ((z - from.z) / sight.z);
    met.z = z;
    return met;
}

bool Camera::Sees(const Bounds& box) const {
    // Compare the bounding box along the camera's axes with the view.
    const Quaternion turn = Rotation.Inverse();
    const Vector3 center = turn * (box.Center - Position);
    const Vector3 x = turn * Vector3{box.Size.x / 2, 0}, y = turn * Vector3{0, box.Size.y / 2},
                  z = turn * Vector3{0, 0, box.Size.z / 2};
    const auto reach = [](float a, float b, float c) { return std::abs(a) + std::abs(b) + std::abs(c); };
    const Vector3 half{reach(x.x, y.x, z.x), reach(x.y, y.y, z.y), reach(x.z, y.z, z.z)};
    if (center.z + half.z <= 0) return false;  // behind the camera

    const Vector2 extent = HalfExtent(center.z + half.z);  // the view is widest at the far side of the box
    return std::abs(center.x) - half.x < extent.x && std::abs(center.y) - half.y < extent.y;
}

}  // namespace Orvanta
