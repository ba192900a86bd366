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
    // The wanted and the current position of the followed object are relative to the camera and measured
    // along its axes. ScreenX and ScreenY are 0 at the left and the upper edge of the view, and 1 at the
    // opposite edges.
    const Vector3 wantedPosition{(2 * ScreenX - 1) * halfView.x, (1 - 2 * ScreenY) * halfView.y, Distance};
    const Vector3 currentPosition = view.Rotation.Inverse() * (Follow->Position() - view.Position);
    const Vector3 offset = currentPosition - wantedPosition;
    const Vector3 step = _skipsNextDamping ? offset : DampedMovement(offset, halfView, seconds);
    _skipsNextDamping = false;
    Object().SetPosition(view.Position + view.Rotation * step);
}

// Returns how far the camera moves in `seconds` if it is `offset` away from its target position.
Vector3 VirtualCamera::DampedMovement(Vector3 offset, Vector2 halfView, float seconds) const {
    Vector3 step{DampedStep(offset.x, Damping.x, seconds), DampedStep(offset.y, Damping.y, seconds),
        DampedStep(offset.z, Damping.z, seconds)};
    if (UnlimitedSoftZone) return step;
    // Keep the followed object in the soft zone: after the step, the remaining offset must be at most half
    // the size of the zone.
    const Vector2 maxRemaining{halfView.x * SoftZone.x, halfView.y * SoftZone.y};
    step.x = std::clamp(step.x, offset.x - maxRemaining.x, offset.x + maxRemaining.x);
    step.y = std::clamp(step.y, offset.y - maxRemaining.y, offset.y + maxRemaining.y);
    return step;
}

}  // namespace Orvanta
