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
// These functions move a value towards a target for one frame, and return the new value. MoveLinearly has a
// constant speed. MoveSmoothly gets slower the nearer the target is.
float MoveLinearly(float value, float target, float speed) {
    const float maxStep = speed * Time().Delta();
    return value + std::clamp(target - value, -maxStep, maxStep);
}
float MoveSmoothly(float value, float target, float speed) {
    return Lerp(value, target, std::clamp(speed * Time().Delta(), 0.f, 1.f));
}

}  // namespace

// Controls the distance and the framing of the race camera: close to the runner before the start, farther
// away during the race, and close to the winner at the end.
class CameraFollowerController final : public Component, Listeners<CameraFollowerEvent, CameraPOTGEvent> {
    void OnEnabled() override {
        StartListening();
        _sharedScreenY = DataManager::GamePlay->MaximumPlayerScreenY;
    }
    void OnDisabled() override { StopListening(); }
    void OnEvent(const CameraFollowerEvent& event) override;
    void OnEvent(const CameraPOTGEvent& event) override;
    void OnLateUpdate() override;

    struct Framing {
        float Distance, ScreenY;
    };
    Framing TargetFraming() const;
    void StartCountdownCamera();
    // _updateFraming points to one of these functions, which sets the framing in each frame.
    void ZoomOutFromRunner();     // before the start, in modes without a goal
    void ZoomFromGoalToRunner();  // before the start, in modes with a goal
    void FollowRunners();         // during the race
    void ShowRunnerOffCenter(float share);

    Ref<VirtualCamera> _virtualCamera;
    float _readyCameraZoomDistance = 10, _readyCameraScreenY = 0.5f;
    float _readyCameraZoomDelay = 1, _readyCameraZoomDuration = 1;  // seconds
    // When a battle run starts, the runner is off-centre by this share of the screen, so that players see
    // more of the way ahead. The offset stays for the delay and then shrinks to 0 within the duration, both
    // in seconds.
    float _readyCameraOffsetX = 0.3f;
    float _readyCameraOffsetDelay = 1, _readyCameraOffsetDuration = 1;
    // A shared camera begins to zoom out when the vertical distance between the runners exceeds the minimum.
    // At the maximum, it is zoomed out completely.
    float _minimumPlayerDistanceY = 16.875f, _maximumPlayerDistanceY = 22.5f;
    float _potgScreenY = 0.8f, _potgCameraDistance = 5;  // for the close-up of the winner
    TEMPLATE_FIELDS(_virtualCamera, _readyCameraZoomDistance, _readyCameraScreenY, _readyCameraZoomDelay,
        _readyCameraZoomDuration, _readyCameraOffsetX, _readyCameraOffsetDelay, _readyCameraOffsetDuration,
        _minimumPlayerDistanceY, _maximumPlayerDistanceY, _potgScreenY, _potgCameraDistance)

    void (CameraFollowerController::*_updateFraming)() = nullptr;  // null while the framing doesn't change
    float _time = 0;                                               // seconds since _updateFraming was set
    float _startDirectionX = 0;  // the direction of the race at its start; 0 if the runner stays centred
    float _sharedScreenY = 0;    // ScreenY of a shared camera while all runners are at the same height
    bool _isDeadZoneShrinking = false;
};
REGISTER_COMPONENT(CameraFollowerController)

void CameraFollowerController::OnEvent(const CameraFollowerEvent& event) {
    using enum CameraFollowerEvent::E;
    if (event.EventType == Ready) return StartCountdownCamera();
    if (event.EventType == StartDeadZone) _isDeadZoneShrinking = true;
    if (event.EventType != On && event.EventType != Off) return;
    _updateFraming = event.EventType == On ? &CameraFollowerController::FollowRunners : nullptr;
    _time = 0;
}

// Called when the countdown begins.
void CameraFollowerController::StartCountdownCamera() {
    const ModeType mode = GameModeManager::Instance().ModeType();
    _updateFraming = HasGoal(mode) ? &CameraFollowerController::ZoomFromGoalToRunner
                                   : &CameraFollowerController::ZoomOutFromRunner;
    _time = 0;
    _isDeadZoneShrinking = false;
    _sharedScreenY = DataManager::GamePlay->MaximumPlayerScreenY;
    // In the mode Main, the runner is off-centre when the race starts, so that players see more of the way
    // ahead. Any runner tells the direction, because all of them face the same way.
    const OVHeroController* runner = AgentManager::GetFirstAliveAgent();
    const bool isRunnerOffCenter = mode == ModeType::Main && runner;
    _startDirectionX = isRunnerOffCenter ? runner->Object().Forward().x : 0;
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

// Returns the framing that the camera should have now. The farther the runners are apart, the more a shared
// camera zooms out, up to a maximum distance. If they are at different heights, it also moves them up on the
// screen, where ScreenY is lower.
CameraFollowerController::Framing CameraFollowerController::TargetFraming() const {
    const GamePlayValues& values = *DataManager::GamePlay;
    if (CameraManager::Instance->Get()->CamMode == CameraMode::Personal)
        return {.Distance = values.PersonalcamMinimumZoomDistance, .ScreenY = values.PersonalcamScreenY};
    const Vector2 runnerDistance = AgentManager::GetSpread();  // between the outermost runners
    // 0 if the runners are close together, 1 if they are so far apart that the camera zooms out completely.
    const float spreadX =
        InverseLerp(values.MinimumPlayerDistance, values.MaximumPlayerDistance, runnerDistance.x);
    const float spreadY = InverseLerp(_minimumPlayerDistanceY, _maximumPlayerDistanceY, runnerDistance.y);
    const float spread = std::max(spreadX, spreadY);
    return {.Distance = Lerp(values.MinimumZoomDistance, values.MaximumZoomDistance, spread),
        .ScreenY = Lerp(_sharedScreenY, values.MinimumPlayerScreenY, spreadY)};
}

// Shows the runner off-centre, so that players see more of the way ahead. `share` is the part of the full
// offset: at 0, the runner is in the centre.
void CameraFollowerController::ShowRunnerOffCenter(float share) {
    _virtualCamera->ScreenX = ScreenCenter - share * _startDirectionX * _readyCameraOffsetX;
}

// Zooms out to the framing of the race, and shows more and more of the way ahead.
void CameraFollowerController::ZoomOutFromRunner() {
    const float progress = Progress(_time, _readyCameraZoomDelay, _readyCameraZoomDuration);
    const Framing target = TargetFraming();
    _virtualCamera->Distance = Lerp(_readyCameraZoomDistance, target.Distance, progress);
    _virtualCamera->ScreenY = Lerp(_readyCameraScreenY, target.ScreenY, progress);
    ShowRunnerOffCenter(progress);
}

// Zooms in on the goal, keeps this distance while the camera target travels to the runner, and then zooms in
// on the runner until about the start of the race.
void CameraFollowerController::ZoomFromGoalToRunner() {
    const GamePlayValues& values = *DataManager::GamePlay;
    // Zooms from one distance to another. `start` and `end` are in seconds since the countdown began.
    const auto zoom = [this](float start, float end, float fromDistance, float toDistance) {
        const float progress = Eased(Ease::OutCubic, Progress(_time, start, end - start));
        _virtualCamera->Distance = Lerp(fromDistance, toDistance, progress);
    };
    const float goalZoomStart = values.PuzzleZoomStartDelay;
    const float goalZoomEnd = values.PuzzleZoomInDuration;  // despite its name, it includes the delay
    const float runnerZoomStart = goalZoomEnd + values.PuzzleZoomStopDuration;
    const float initialDistance = values.PuzzleZoomDistStartCountdown;
    const float goalDistance = values.PuzzleZoomDistDuringCountdown;
    const float runnerDistance = values.PersonalcamMinimumZoomDistance;
    if (_time < runnerZoomStart) return zoom(goalZoomStart, goalZoomEnd, initialDistance, goalDistance);

    // The two zooms, with the pause between them, take as long as the countdown.
    const float countdownDuration = Screens->CountdownFrom();
    constexpr float minZoomDuration = 0.1f;
    const float runnerZoomEnd =
        std::max(goalZoomStart + countdownDuration, runnerZoomStart + minZoomDuration);
    zoom(runnerZoomStart, runnerZoomEnd, goalDistance, runnerDistance);
}

void CameraFollowerController::FollowRunners() {
    const GamePlayValues& values = *DataManager::GamePlay;
    VirtualCamera& camera = *_virtualCamera;
    // While the dead zone shrinks, a shared camera slowly moves the runners up on the screen.
    if (_isDeadZoneShrinking)
        _sharedScreenY =
            MoveSmoothly(_sharedScreenY, values.MinimumPlayerScreenY, values.PlayerScreenYLerpSpeed);
    const Framing target = TargetFraming();
    const bool zoomsIn = camera.Distance > target.Distance;
    // Despite their names, these speeds also apply while the dead zone doesn't shrink.
    const float zoomSpeed = zoomsIn ? values.ShrinkingZoomInSpeed : values.ShrinkingZoomOutSpeed;
    camera.Distance = MoveLinearly(camera.Distance, target.Distance, zoomSpeed);
    camera.ScreenY = MoveSmoothly(camera.ScreenY, target.ScreenY, values.CameraFramingScreenYSpeed);
    // A battle run starts with the runner off-centre. During the race, the runner returns to the centre.
    const float returnProgress = Progress(_time, _readyCameraOffsetDelay, _readyCameraOffsetDuration);
    ShowRunnerOffCenter(1 - returnProgress);
}

}  // namespace Orvanta
