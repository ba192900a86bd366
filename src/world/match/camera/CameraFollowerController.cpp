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

constexpr float ScreenCenter = 0.5f;  // as VirtualCamera::ScreenX

// Returns the progress, from 0 to 1, of a transition that starts after the delay.
float Progress(float time, float delay, float duration) {
    return std::clamp((time - delay) / duration, 0.f, 1.f);
}
float InverseLerp(float from, float to, float value) {
    return std::clamp((value - from) / (to - from), 0.f, 1.f);
}
float MoveTowards(float from, float to, float maxStep) {
    return from + std::clamp(to - from, -maxStep, maxStep);
}
// Moves a value towards a target for one frame: the nearer the target, the slower.
float Approach(float value, float target, float speed) {
    return Lerp(value, target, std::clamp(speed * Time().Delta(), 0.f, 1.f));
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
    Framing TargetFraming() const;
    void StartReadyCamera();
    // One of these functions sets the framing in each frame.
    void ZoomOutFromRunner();     // before the start, in modes without a goal
    void ZoomFromGoalToRunner();  // before the start, in modes with a goal
    void FollowRunners();         // during the race

    Ref<VirtualCamera> _virtualCamera;
    float _readyCameraZoomDistance = 10, _readyCameraScreenY = 0.5f;
    float _readyCameraZoomDelay = 1, _readyCameraZoomDuration = 1;  // seconds
    // At the start, the runner is shown off-centre by this share of the screen, to show more of the way
    // ahead. When the race has started, the offset stays for the delay and then shrinks to 0 within the
    // duration, both in seconds.
    float _readyCameraOffsetX = 0.3f;
    float _readyCameraOffsetDelay = 1, _readyCameraOffsetDuration = 1;
    // A shared camera zooms out while the height difference between the runners grows from the first of these
    // values to the second.
    float _minimumPlayerDistanceY = 16.875f, _maximumPlayerDistanceY = 22.5f;
    float _potgScreenY = 0.8f, _potgCameraDistance = 5;
    TEMPLATE_FIELDS(_virtualCamera, _readyCameraZoomDistance, _readyCameraScreenY, _readyCameraZoomDelay,
        _readyCameraZoomDuration, _readyCameraOffsetX, _readyCameraOffsetDelay, _readyCameraOffsetDuration,
        _minimumPlayerDistanceY, _maximumPlayerDistanceY, _potgScreenY, _potgCameraDistance)

    void (CameraFollowerController::*_updateFraming)() = nullptr;  // null while the framing doesn't change
    float _time = 0;                                               // seconds since _updateFraming was set
    float _directionX = 0;      // the direction of the race at its start; 0 if the runner stays centred
    float _highestScreenY = 0;  // ScreenY of a shared camera when all runners are at the same height
    bool _isDeadZoneClosing = false;
};
REGISTER_COMPONENT(CameraFollowerController)

void CameraFollowerController::OnEvent(const CameraFollowerEvent& event) {
    using enum CameraFollowerEvent::E;
    if (event.EventType == Ready) return StartReadyCamera();
    if (event.EventType == StartDeadZone) _isDeadZoneClosing = true;
    if (event.EventType != On && event.EventType != Off) return;
    _updateFraming = event.EventType == On ? &CameraFollowerController::FollowRunners : nullptr;
    _time = 0;
}

void CameraFollowerController::StartReadyCamera() {
    const ModeType mode = GameModeManager::Instance().ModeType();
    const OVHeroController* leader = AgentManager::GetFirstAliveAgent();
    _updateFraming = HasGoal(mode) ? &CameraFollowerController::ZoomFromGoalToRunner
                                   : &CameraFollowerController::ZoomOutFromRunner;
    _time = 0;
    _isDeadZoneClosing = false;
    _highestScreenY = DataManager::GamePlay->MaximumPlayerScreenY;
    const bool showsWayAhead = mode == ModeType::Main && leader;
    _directionX = showsWayAhead ? leader->Object().Forward().x : 0;
    CameraManager::Instance->Get()->CameraTarget->ForceUpdatePosition();
    _virtualCamera->SkipSmoothing();
}

void CameraFollowerController::OnEvent(const CameraPOTGEvent& event) {
    _updateFraming = nullptr;
    if (event.EventType != CameraPOTGEvent::E::On) return;
    CameraManager::Instance->Get()->CameraTarget->Object().SetPosition(event.WinnerTargetPosition);
    _virtualCamera->ScreenX = ScreenCenter;
    _virtualCamera->ScreenY = _potgScreenY;
    _virtualCamera->Distance = _potgCameraDistance;
}

void CameraFollowerController::OnLateUpdate() {
    if (!_updateFraming) return;
    _time += Time().Delta();
    (this->*_updateFraming)();
}

// Returns the framing that the camera should have now. A shared camera zooms out to keep all runners in view,
// up to a maximum distance.
CameraFollowerController::Framing CameraFollowerController::TargetFraming() const {
    const GamePlayValues& values = *DataManager::GamePlay;
    if (CameraManager::Instance->Get()->CamMode == CameraMode::Personal)
        return {.Distance = values.PersonalcamMinimumZoomDistance, .ScreenY = values.PersonalcamScreenY};
    const Vector2 spread = AgentManager::GetSpread();
    const float zoomForWidth =
        InverseLerp(values.MinimumPlayerDistance, values.MaximumPlayerDistance, spread.x);
    const float zoomForHeight = InverseLerp(_minimumPlayerDistanceY, _maximumPlayerDistanceY, spread.y);
    const float zoom = std::max(zoomForWidth, zoomForHeight);
    return {.Distance = Lerp(values.MinimumZoomDistance, values.MaximumZoomDistance, zoom),
        .ScreenY = Lerp(_highestScreenY, values.MinimumPlayerScreenY, zoomForHeight)};
}

// Zooms out to the framing of the race, and moves the runner to the side to show more of the way ahead.
void CameraFollowerController::ZoomOutFromRunner() {
    const float progress = Progress(_time, _readyCameraZoomDelay, _readyCameraZoomDuration);
    const Framing target = TargetFraming();
    _virtualCamera->Distance = Lerp(_readyCameraZoomDistance, target.Distance, progress);
    _virtualCamera->ScreenY = Lerp(_readyCameraScreenY, target.ScreenY, progress);
    _virtualCamera->ScreenX = ScreenCenter - progress * _directionX * _readyCameraOffsetX;
}

// Zooms in on the goal, keeps this distance while the camera target travels to the runner, and then zooms in
// further until the race starts.
void CameraFollowerController::ZoomFromGoalToRunner() {
    const GamePlayValues& values = *DataManager::GamePlay;
    const float time = std::max(_time - values.PuzzleZoomStartDelay, 0.f);  // since the first zoom has begun
    // PuzzleZoomInDuration includes the delay before the first zoom.
    const float firstZoomDuration = values.PuzzleZoomInDuration - values.PuzzleZoomStartDelay;
    const float secondZoomStart = firstZoomDuration + values.PuzzleZoomStopDuration;
    const float distanceBetweenZooms = values.PuzzleZoomDistDuringCountdown;
    if (time < secondZoomStart) {
        const float progress = Eased(Ease::OutCubic, Progress(time, 0, firstZoomDuration));
        _virtualCamera->Distance = Lerp(values.PuzzleZoomDistStartCountdown, distanceBetweenZooms, progress);
    } else {
        constexpr float minDuration = 0.1f;
        const float duration = std::max(Screens->CountdownFrom() - secondZoomStart, minDuration);
        const float progress = Eased(Ease::OutCubic, Progress(time, secondZoomStart, duration));
        _virtualCamera->Distance =
            Lerp(distanceBetweenZooms, values.PersonalcamMinimumZoomDistance, progress);
    }
}

void CameraFollowerController::FollowRunners() {
    const GamePlayValues& values = *DataManager::GamePlay;
    VirtualCamera& camera = *_virtualCamera;
    if (_isDeadZoneClosing)
        _highestScreenY =
            Approach(_highestScreenY, values.MinimumPlayerScreenY, values.PlayerScreenYLerpSpeed);
    const Framing target = TargetFraming();
    const float zoomSpeed =
        camera.Distance > target.Distance ? values.ShrinkingZoomInSpeed : values.ShrinkingZoomOutSpeed;
    camera.Distance = MoveTowards(camera.Distance, target.Distance, zoomSpeed * Time().Delta());
    camera.ScreenY = Approach(camera.ScreenY, target.ScreenY, values.CameraFramingScreenYSpeed);
    // After the start, the runner returns to the centre of the screen.
    const float remainingOffset = 1 - Progress(_time, _readyCameraOffsetDelay, _readyCameraOffsetDuration);
    camera.ScreenX = ScreenCenter - remainingOffset * _directionX * _readyCameraOffsetX;
}

}  // namespace Orvanta
