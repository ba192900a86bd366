#include "view/CameraRig.h"

#include <numbers>

#include "animation/Easing.h"
#include "core/GameInstance.h"
#include "view/VirtualCamera.h"

namespace Orvanta {

namespace {

PerGameInstance<CameraRig> rig;

Camera Blend(const Camera& from, const Camera& to, float t) {
    if (from.Orthographic != to.Orthographic) return to;  // the two projections can't be blended
    Camera blended = to;
    blended.Position = Lerp(from.Position, to.Position, t);
    blended.Rotation = Slerp(from.Rotation, to.Rotation, t);
    blended.FieldOfView = Lerp(from.FieldOfView, to.FieldOfView, t);
    blended.OrthographicSize = Lerp(from.OrthographicSize, to.OrthographicSize, t);
    return blended;
}

}  // namespace

CameraRig& Cameras() {
    return *rig;
}

VirtualCamera* CameraRig::FindLiveCamera() const {
    // If several cameras have the highest priority, the last one that was enabled is live.
    VirtualCamera* live = nullptr;
    for (VirtualCamera* camera : _cameras)
        if (!live || camera->Priority >= live->Priority) live = camera;
    return live;
}

void CameraRig::Update(float seconds) {
    for (VirtualCamera* camera : _cameras) camera->Move(seconds);
    UpdateShakes(seconds);
    if (VirtualCamera* live = FindLiveCamera()) MoveMainTo(*live, seconds);
}

void CameraRig::UpdateShakes(float seconds) {
    for (RunningShake& running : _shakes) running.passed += seconds;
    std::erase_if(
        _shakes, [](const RunningShake& running) { return running.passed >= running.shake.Duration; });
}

void CameraRig::MoveMainTo(VirtualCamera& live, float seconds) {
    if (_live != &live) {
        // Blend from the previous live camera, unless there was none or it has been destroyed.
        const bool hasPreviousCamera = bool(_live);
        _blendPassed = hasPreviousCamera ? 0 : BlendSeconds;
        _blendFrom = Main;
        _live = &live;
    }
    _blendPassed += seconds;
    Main = live.View();
    if (_blendPassed < BlendSeconds)
        Main = Blend(_blendFrom, Main, Eased(Ease::InOutCubic, _blendPassed / BlendSeconds));
}

Camera CameraRig::MainWithShake() const {
    Camera shaken = Main;
    for (const auto& [shake, passed] : _shakes) {
        const float fade = 1 - passed / shake.Duration;
        const float degrees = shake.Amplitude / 100 * Main.FieldOfView * fade;  // Amplitude is in percent
        const float phase = 2 * std::numbers::pi_v<float> * shake.Frequency * passed;
        // The axes need different frequencies and phases, or the camera would only swing along a line.
        const float pitchPhase = phase * 1.3f + 1, yawPhase = phase;
        const Vector3 angles{degrees * std::sin(pitchPhase), degrees * std::sin(yawPhase), 0};
        shaken.Rotation = shaken.Rotation * Quaternion::FromEuler(angles);
    }
    return shaken;
}

}  // namespace Orvanta
