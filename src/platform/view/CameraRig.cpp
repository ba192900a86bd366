#include "view/CameraRig.h"

#include <numbers>

#include "animation/Easing.h"
#include "core/GameInstance.h"
#include "view/VirtualCamera.h"

namespace Orvanta {

namespace {

const PerGame<CameraRig> rig;

Camera Mix(const Camera& from, const Camera& to, float t) {
    if (from.Orthographic != to.Orthographic) return to;  // the two projections can't be blended
    Camera mixed = to;
    mixed.Position = Lerp(from.Position, to.Position, t);
    mixed.Rotation = Slerp(from.Rotation, to.Rotation, t);
    mixed.FieldOfView = Lerp(from.FieldOfView, to.FieldOfView, t);
    mixed.OrthographicSize = Lerp(from.OrthographicSize, to.OrthographicSize, t);
    return mixed;
}

}  // namespace

CameraRig& Cameras() {
    return *rig;
}

VirtualCamera* CameraRig::Live() const {
    VirtualCamera* live = nullptr;
    for (VirtualCamera* camera : _cameras)  // with the same priority, the one that was enabled last
        if (!live || camera->Priority >= live->Priority) live = camera;
    return live;
}

void CameraRig::Update(float seconds) {
    for (VirtualCamera* camera : _cameras) camera->Step(seconds);
    for (RunningShake& running : _shakes) running.passed += seconds;
    std::erase_if(
        _shakes, [](const RunningShake& running) { return running.passed >= running.shake.Duration; });

    VirtualCamera* live = Live();
    if (!live) return;  // the view stays where it was
    if (_live != live) {
        _blendFrom = Main;
        _blended = _live ? 0 : BlendSeconds;
        _live = live;
    }
    _blended += seconds;
    Main = _blended < BlendSeconds
               ? Mix(_blendFrom, live->View(), Eased(Ease::InOutCubic, _blended / BlendSeconds))
               : live->View();
}

Camera CameraRig::Shown() const {
    Camera shown = Main;
    for (const auto& [shake, passed] : _shakes) {
        const float degrees = shake.Amplitude / 100 * Main.FieldOfView * (1 - passed / shake.Duration);
        const float swing = 2 * std::numbers::pi_v<float> * shake.Frequency * passed;
        // The axes need different frequencies and phases, or the camera would only swing along a line.
        const Vector3 turn{degrees * std::sin(swing * 1.3f + 1), degrees * std::sin(swing), 0};
        shown.Rotation = shown.Rotation * Quaternion::FromEuler(turn);
    }
    return shown;
}

}  // namespace Orvanta
