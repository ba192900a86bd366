#include "view/VirtualCamera.h"

#include "objects/GameObject.h"
#include "view/CameraRig.h"

namespace Orvanta {

namespace {

float Damped(float lag, float damping, float seconds) {
    return damping > 0 ? lag * (1 - std::pow(0.01f, seconds / damping)) : lag;
}

}  // namespace

REGISTER_COMPONENT(VirtualCamera)

Camera VirtualCamera::View() const {
    return {Object().Position(), Object().Rotation(), FieldOfView, Orthographic, OrthographicSize};
}

void VirtualCamera::OnEnabled() {
    SkipSmoothing();
    Cameras().Join(*this);
}

void VirtualCamera::OnDisabled() {
    Cameras().Leave(*this);
}

void VirtualCamera::Step(float seconds) {
    if (!Follow) return;
    const Camera view = View();
    const Vector2 half = view.HalfExtent(Distance);
    const Vector3 wanted{(2 * ScreenX - 1) * half.x, (1 - 2 * ScreenY) * half.y, Distance};
    // The distance between the camera and its target position, along the camera's axes.
    const Vector3 lag = view.Rotation.Inverse() * (Follow->Position() - view.Position) - wanted;
    Vector3 step = lag;
    if (_smooth) {
        step = {Damped(lag.x, Damping.x, seconds), Damped(lag.y, Damping.y, seconds),
            Damped(lag.z, Damping.z, seconds)};
        if (!UnlimitedSoftZone) {
            const Vector2 most{half.x * SoftZone.x, half.y * SoftZone.y};
            step.x = std::clamp(step.x, lag.x - most.x, lag.x + most.x);
            step.y = std::clamp(step.y, lag.y - most.y, lag.y + most.y);
        }
    }
    _smooth = true;
    Object().SetPosition(view.Position + view.Rotation * step);
}

}  // namespace Orvanta
