#include <algorithm>

#include "animation/Easing.h"
#include "core/Clock.h"
#include "data/constants/GamePlayConsts.h"
#include "interfaces/Screens.h"
#include "match/GameModeManager.h"
#include "match/camera/CameraFollowerEvent.h"
#include "match/camera/CameraManager.h"
#include "match/camera/CameraPOTGEvent.h"
#include "match/players/AgentManager.h"
#include "objects/GameObject.h"
#include "simulation/hero/OVHeroController.h"
#include "view/VirtualCamera.h"

namespace Orvanta {

namespace {

// Returns the progress of a transition, from 0 to 1. It starts after the delay.
float ShareOf(float time, float delay, float duration) {
    return std::clamp((time - delay) / duration, 0.f, 1.f);
}
float ShareBetween(float least, float most, float value) {
    return std::clamp((value - least) / (most - least), 0.f, 1.f);
}
float Towards(float from, float to, float step) {
    return from + std::clamp(to - from, -step, step);
}

}  // namespace

// Controls the distance and the framing of the race camera: close to the runner before the start, farther
// away during the race, and close to the winner at the end.
class CameraFollowerController final : public Component, Listeners<CameraFollowerEvent, CameraPOTGEvent> {
    void OnEnabled() override {
        StartListening();
        _highestScreenY = DataManager::GamePlay->MaximumPlayerScreenY;
    }
    void OnDisabled() override { StopListening(); }
    void OnEvent(const CameraFollowerEvent& event) override;
    void OnEvent(const CameraPOTGEvent& event) override;
    void OnLateUpdate() override;

    struct Framing {
        float Distance, ScreenY;
    };
    Framing Wanted() const;
    void GetReady();
    void ReadyZoom();
    void PuzzleZoom();
    void Follow();

    Ref<VirtualCamera> _virtualCamera;
    float _readyCameraZoomDistance = 10, _readyCameraScreenY = 0.5f;
    float _readyCameraZoomDelay = 1, _readyCameraZoomDuration = 1;  // seconds
    // At the start, the runner is shown off-centre by this share of the screen, to show more of the way
    // ahead. The offset ends this many seconds after the start, and within this duration.
    float _readyCameraOffsetX = 0.3f;
    float _readyCameraOffsetDelay = 1, _readyCameraOffsetDuration = 1;
    // The height differences of the runners between which a shared camera zooms out.
    float _minimumPlayerDistanceY = 16.875f, _maximumPlayerDistanceY = 22.5f;
    float _potgScreenY = 0.8f, _potgCameraDistance = 5;
    TEMPLATE_FIELDS(_virtualCamera, _readyCameraZoomDistance, _readyCameraScreenY, _readyCameraZoomDelay,
        _readyCameraZoomDuration, _readyCameraOffsetX, _readyCameraOffsetDelay, _readyCameraOffsetDuration,
        _minimumPlayerDistanceY, _maximumPlayerDistanceY, _potgScreenY, _potgCameraDistance)

    void (CameraFollowerController::*_step)() = nullptr;
    float _time = 0;            // seconds since the current step began
    float _direction = 0;       // of the race at its start, along x; 0 if the runner stays centred
    float _highestScreenY = 0;  // ScreenY of a shared camera when all runners are at the same height
    bool _isDeadZoneClosing = false;
};
REGISTER_COMPONENT(CameraFollowerController)

void CameraFollowerController::OnEvent(const CameraFollowerEvent& event) {
    using enum CameraFollowerEvent::E;
    if (event.EventType == Ready) return GetReady();
    if (event.EventType == StartDeadZone) _isDeadZoneClosing = true;
    if (event.EventType != On && event.EventType != Off) return;
    _step = event.EventType == On ? &CameraFollowerController::Follow : nullptr;
    _time = 0;
}

void CameraFollowerController::GetReady() {
    const ModeType mode = GameModeManager::Instance().ModeType();
    const OVHeroController* first = AgentManager::GetFirstAliveAgent();
    _step = HasGoal(mode) ? &CameraFollowerController::PuzzleZoom : &CameraFollowerController::ReadyZoom;
    _time = 0;
    _isDeadZoneClosing = false;
    _highestScreenY = DataManager::GamePlay->MaximumPlayerScreenY;
    _direction = mode == ModeType::Main && first ? first->Object().Forward().x : 0;
    CameraManager::Instance->Get()->CameraTarget->ForceUpdatePosition();
    _virtualCamera->SkipSmoothing();
}

void CameraFollowerController::OnEvent(const CameraPOTGEvent& event) {
    _step = nullptr;
    if (event.EventType != CameraPOTGEvent::E::On) return;
    CameraManager::Instance->Get()->CameraTarget->Object().SetPosition(event.WinnerTargetPosition);
    _virtualCamera->ScreenX = 0.5f;
    _virtualCamera->ScreenY = _potgScreenY;
    _virtualCamera->Distance = _potgCameraDistance;
}

void CameraFollowerController::OnLateUpdate() {
    if (!_step) return;
    _time += Time().Delta();
    (this->*_step)();
}

// Returns the framing that the camera should have now. A shared camera zooms out to keep all runners in view,
// up to a maximum distance.
CameraFollowerController::Framing CameraFollowerController::Wanted() const {
    const GamePlayValues& camera = *DataManager::GamePlay;
    if (CameraManager::Instance->Get()->CamMode == CameraMode::Personal)
        return {camera.PersonalcamMinimumZoomDistance, camera.PersonalcamScreenY};
    const Vector2 apart = AgentManager::GetSpread();
    const float aside = ShareBetween(camera.MinimumPlayerDistance, camera.MaximumPlayerDistance, apart.x);
    const float above = ShareBetween(_minimumPlayerDistanceY, _maximumPlayerDistanceY, apart.y);
    return {Lerp(camera.MinimumZoomDistance, camera.MaximumZoomDistance, std::max(aside, above)),
        Lerp(_highestScreenY, camera.MinimumPlayerScreenY, above)};
}

void CameraFollowerController::ReadyZoom() {
    const float share = ShareOf(_time, _readyCameraZoomDelay, _readyCameraZoomDuration);
    const Framing wanted = Wanted();
    _virtualCamera->Distance = Lerp(_readyCameraZoomDistance, wanted.Distance, share);
    _virtualCamera->ScreenY = Lerp(_readyCameraScreenY, wanted.ScreenY, share);
    _virtualCamera->ScreenX = 0.5f - share * _direction * _readyCameraOffsetX;
}

// Zooms in on the goal, keeps this distance while the camera target travels to the runner, and then zooms in
// further until the race starts.
void CameraFollowerController::PuzzleZoom() {
    const GamePlayValues& camera = *DataManager::GamePlay;
    const float time = std::max(_time - camera.PuzzleZoomStartDelay, 0.f);
    const float in = camera.PuzzleZoomInDuration - camera.PuzzleZoomStartDelay;
    const float out = in + camera.PuzzleZoomStopDuration;
    const float held = camera.PuzzleZoomDistDuringCountdown;
    _virtualCamera->Distance =
        time < out
            ? Lerp(camera.PuzzleZoomDistStartCountdown, held, Eased(Ease::OutCubic, ShareOf(time, 0, in)))
            : Lerp(held, camera.PersonalcamMinimumZoomDistance,
                  Eased(Ease::OutCubic, ShareOf(time, out, std::max(Screens->CountdownFrom() - out, 0.1f))));
}

void CameraFollowerController::Follow() {
    const GamePlayValues& camera = *DataManager::GamePlay;
    VirtualCamera& eye = *_virtualCamera;
    if (_isDeadZoneClosing)
        _highestScreenY = Lerp(_highestScreenY, camera.MinimumPlayerScreenY,
            std::clamp(camera.PlayerScreenYLerpSpeed * Time().Delta(), 0.f, 1.f));
    const Framing wanted = Wanted();
    const float speed =
        eye.Distance > wanted.Distance ? camera.ShrinkingZoomInSpeed : camera.ShrinkingZoomOutSpeed;
    eye.Distance = Towards(eye.Distance, wanted.Distance, speed * Time().Delta());
    eye.ScreenY = Lerp(
        eye.ScreenY, wanted.ScreenY, std::clamp(camera.CameraFramingScreenYSpeed * Time().Delta(), 0.f, 1.f));
    const float aside = 1 - ShareOf(_time, _readyCameraOffsetDelay, _readyCameraOffsetDuration);
    eye.ScreenX = 0.5f - aside * _direction * _readyCameraOffsetX;
}

}  // namespace Orvanta
