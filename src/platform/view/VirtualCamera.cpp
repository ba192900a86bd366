#include "view/VirtualCamera.h"

#include "objects/GameObject.h"
#include "view/CameraRig.h"

namespace Orvanta {

namespace {

// Returns how far the camera moves in this time if its target position is `distance` away. After `damping`
// seconds, 1 % of the distance remains.
float DampedStep(float distance, float damping, float seconds) {
    constexpr float remainingFraction = 0.01f;
    return damping > 0 ? distance * (1 - std::pow(remainingFraction, seconds / damping)) : distance;
}

}  // namespace

REGISTER_COMPONENT(VirtualCamera)

Camera VirtualCamera::View() const {
    return {Object().Position(), Object().Rotation(), FieldOfView, Orthographic, OrthographicSize};
}

void VirtualCamera::OnEnabled() {
    SkipSmoothing();
    Cameras().Add(*this);
}

void VirtualCamera::OnDisabled() {
    Cameras().Remove(*this);
}

void VirtualCamera::Move(float seconds) {
    if (!Follow) return;
    const Camera view = View();
    const Vector2 halfView = view.HalfExtent(Distance);
    // Both positions of the followed object are relative to the camera, along the camera's axes.
    const Vector3 wantedPosition{(2 * ScreenX - 1) * halfView.x, (1 - 2 * ScreenY) * halfView.y, Distance};
    const Vector3 position = view.Rotation.Inverse() * (Follow->Position() - view.Position);
    const Vector3 distance = position - wantedPosition;
    const Vector3 step = _isDamped ? DampedMovement(distance, halfView, seconds) : distance;
    _isDamped = true;
    Object().SetPosition(view.Position + view.Rotation * step);
}

Vector3 VirtualCamera::DampedMovement(Vector3 distance, Vector2 halfView, float seconds) const {
    Vector3 step{DampedStep(distance.x, Damping.x, seconds), DampedStep(distance.y, Damping.y, seconds),
        DampedStep(distance.z, Damping.z, seconds)};
    if (UnlimitedSoftZone) return step;
    // Move so far that the remaining distance is at most half the size of the soft zone.
    const Vector2 maxRemaining{halfView.x * SoftZone.x, halfView.y * SoftZone.y};
    step.x = std::clamp(step.x, distance.x - maxRemaining.x, distance.x + maxRemaining.x);
    step.y = std::clamp(step.y, distance.y - maxRemaining.y, distance.y + maxRemaining.y);
    return step;
}

}  // namespace Orvanta
