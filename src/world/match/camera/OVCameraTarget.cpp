#include "match/camera/OVCameraTarget.h"

#include <algorithm>

#include "animation/Easing.h"
#include "core/Clock.h"
#include "level/objects/OVGoalArea.h"
#include "match/GameModeManager.h"
#include "match/camera/CameraManager.h"
#include "match/players/AgentManager.h"
#include "match/zone/DeadZoneController.h"
#include "objects/GameObject.h"
#include "simulation/OV.h"
#include "simulation/hero/OVHeroController.h"
#include "simulation/movement/OVNetworkCharacterController.h"

namespace Orvanta {

REGISTER_COMPONENT(OVCameraTarget)

namespace {

bool ShouldFollowRunners() {
    const GamePhase phase = OV::CurrentPhase();
    const bool areRunnersShown =
        phase == GamePhase::ReadyCamera || phase == GamePhase::Countdown || phase == GamePhase::Running;
    return areRunnersShown && !AgentManager::AllAgents().empty();
}

Vector3 DrawnPosition(const Agent& runner) {
    const GameObject* drawn = runner.NetworkCC().DrawnObject();
    return (drawn ? *drawn : runner.Object()).Position();
}

// Returns the position of the local player's runner, or that of the leader if the local player's runner is
// dead or gone. Only in a time attack, the camera stays with the dead runner, because it respawns soon.
Vector3 RunnerPosition() {
    const OVHeroController* localRunner = OVHeroController::Local->Get();
    const bool hasLocalRunner = localRunner && localRunner->IsSpawned();
    const bool staysWithDeadRunner = GameModeManager::Instance().ModeType() == ModeType::TimeAttack;
    if (hasLocalRunner && (localRunner->State != NetState::Dead || staysWithDeadRunner))
        return DrawnPosition(*localRunner);
    const OVHeroController* leader = AgentManager::GetFirstAliveAgent();
    return leader ? DrawnPosition(*leader) : Vector3();
}

// Returns the point that a shared camera follows: the centre of the dead zone's safe rectangle or, without a
// dead zone, the middle of all runners.
Vector3 SharedPosition() {
    const DeadZoneController* zone = DeadZoneController::Instance->Get();
    return zone && zone->IsDangerous() ? zone->Center() : AgentManager::GetMiddle();
}

}  // namespace

Vector3 OVCameraTarget::PersonalPosition() const {
    const OVGoalArea* goal = OVGoalArea::Instance->Get();
    return _personalCamTarget == Personal::GoalArea && goal ? goal->Object().Position() : RunnerPosition();
}

Vector3 OVCameraTarget::GetTargetPosition(CameraMode mode) const {
    return mode == CameraMode::Personal ? PersonalPosition() : SharedPosition();
}

void OVCameraTarget::OnEvent(const PersonalCameraTargetChangeEvent& event) {
    _personalCamTarget = event.Target;
    if (event.Target == Personal::GoalArea)
        return CameraManager::Instance->Get()->SetSpawnPoint(PersonalPosition());
    _travelStart = Object().Position();
    _travelProgress = 0;
}

void OVCameraTarget::ForceUpdatePosition() {
    _travelProgress = 1;
    if (ShouldFollowRunners())
        Object().SetPosition(GetTargetPosition(CameraManager::Instance->Get()->CamMode));
}

void OVCameraTarget::OnLateUpdate() {
    if (!ShouldFollowRunners()) return;
    const CameraMode mode = CameraManager::Instance->Get()->CamMode;
    const Vector3 target = GetTargetPosition(mode);
    if (_travelProgress < 1) {
        _travelProgress += Time().Delta() / _travelTime;
        const float easedProgress = Eased(Ease::InOutCubic, _travelProgress);
        return Object().SetPosition(_travelStart + (target - _travelStart) * easedProgress);
    }
    if (mode == CameraMode::Personal) return Object().SetPosition(target);
    // A shared camera follows its target smoothly. In each frame, it covers a part of the distance: a small
    // part if the target is near, and a larger one if the target is far away.
    const Vector3 offset = target - Object().Position();
    const float distance = offset.Length();
    const float followRate = distance / _followTime;
    const float share = std::clamp(followRate * Time().Delta(), 0.f, 1.f);
    Object().Translate(offset * share);
}

}  // namespace Orvanta
