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

bool IsIn(std::initializer_list<GamePhase> phases) {
    return !AgentManager::AllAgents().empty() &&
           std::find(phases.begin(), phases.end(), OV::CurrentPhase()) != phases.end();
}

Vector3 DrawnPlace(const Agent& runner) {
    const GameObject* drawn = runner.NetworkCC().Drawn();
    return (drawn ? *drawn : runner.Object()).Position();
}

// Returns the position of the local player's runner, or of the leader if that runner is dead or gone. In a
// time attack a dead runner counts until it is despawned, since it respawns soon.
Vector3 RunnerPosition() {
    const OVHeroController* own = OVHeroController::Local->Get();
    if (own && own->IsSpawned() &&
        (own->State != NetState::Dead || GameModeManager::Instance().ModeType() == ModeType::TimeAttack))
        return DrawnPlace(*own);
    const OVHeroController* leader = AgentManager::GetFirstAliveAgent();
    return leader ? DrawnPlace(*leader) : Vector3();
}

// Returns the centre of the dead zone, which keeps the leader inside, or without one the middle of all
// runners.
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
    _travelled = 0;
}

void OVCameraTarget::ForceUpdatePosition() {
    _travelled = 1;
    if (IsIn({GamePhase::ReadyCamera, GamePhase::Countdown, GamePhase::Running}))
        Object().SetPosition(GetTargetPosition(CameraManager::Instance->Get()->CamMode));
}

void OVCameraTarget::OnLateUpdate() {
    if (!IsIn({GamePhase::ReadyCamera, GamePhase::Countdown, GamePhase::Running})) return;
    const CameraMode mode = CameraManager::Instance->Get()->CamMode;
    if (_travelled < 1) {
        _travelled += Time().Delta() / _travelTime;
        const float share = Eased(Ease::InOutCubic, _travelled);
        return Object().SetPosition(_travelStart + (GetTargetPosition(mode) - _travelStart) * share);
    }
    const Vector3 way = GetTargetPosition(mode) - Object().Position();
    const float share =
        mode == CameraMode::Personal ? 1 : std::clamp(way.Length() / _followTime * Time().Delta(), 0.f, 1.f);
    Object().Translate(way * share);
}

}  // namespace Orvanta
