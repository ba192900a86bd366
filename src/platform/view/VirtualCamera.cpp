#include "view/VirtualCamera.h"

#include "objects/GameObject.h"
#include "view/CameraRig.h"

namespace Orvanta {

namespace {

// Returns how far the camera moves in this time if its target position is `distance` away.
float Damped(float distance, float damping, float seconds) {
    constexpr float remainingShare = 0.01f;  // after `damping` seconds
    return damping > 0 ? distance * (1 - std::pow(remainingShare, seconds / damping)) : distance;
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
    const Vector2 half = view.HalfExtent(Distance);
    const Vector3 targetFromCamera{(2 * ScreenX - 1) * half.x, (1 - 2 * ScreenY) * half.y, Distance};
    // The distance between the camera and its target position, along the camera's axes.
    const Vector3 lag = view.Rotation.Inverse() * (Follow->Position() - view.Position) - targetFromCamera;
    Vector3 step = lag;
    if (_isDamped) {
        step = {Damped(lag.x, Damping.x, seconds), Damped(lag.y, Damping.y, seconds),
            Damped(lag.z, Damping.z, seconds)};
        if (!UnlimitedSoftZone) {
            const Vector2 maxLag{half.x * SoftZone.x, half.y * SoftZone.y};
            step.x = std::clamp(step.x, lag.x - maxLag.x, lag.x + maxLag.x);
            step.y = std::clamp(step.y, lag.y - maxLag.y, lag.y + maxLag.y);
        }
    }
    _isDamped = true;
    Object().SetPosition(view.Position + view.Rotation * step);
}

}  // namespace Orvanta
