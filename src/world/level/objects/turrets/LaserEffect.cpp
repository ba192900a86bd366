#include "level/objects/turrets/LaserEffect.h"

#include <algorithm>
#include <cmath>

#include "collision/Queries.h"
#include "data/constants/GameConfigData.h"
#include "interfaces/Sounds.h"
#include "match/camera/HalfViewSize.h"
#include "objects/GameObject.h"
#include "show/Line.h"
#include "simulation/actor/Agent.h"

namespace Orvanta {

REGISTER_COMPONENT(LaserEffect)

static constexpr float MAX_ROTATE_SPEED = 120;  // degrees a second

// Maps can come from other players, so values that the editor doesn't allow are limited here.
void LaserEffect::SetUserData(const UserLaserSave& save) {
    _startAngle = save.StartAngle;
    _currentPhaseData = {
        .LaserLength = std::clamp(save.LaserLength, 1.f, _maxLaserLength),
        .LineOfSightRotateSpeed = std::clamp(save.LineOfSightRotateSpeed, 0.f, MAX_ROTATE_SPEED),
        .StartDelay = std::max(save.StartTime, 0.f),
        .IntervalTime = save.IntervalTime > 0 ? std::max(save.IntervalTime, 1.f) : 0,
        .IntervalStep = std::max(save.IntervalStep, 0.f),
    };
}

void LaserEffect::OnPlaced(LevelSpawner& level, Vector2Int cell) {
    Turret::OnPlaced(level, cell);
    Take({});
}

// ------------------------------------------------------------------- steps, chosen by the authority

void LaserEffect::Begin() {
    _lineOfSightRotateSpeed = _currentPhaseData.LineOfSightRotateSpeed;
    _intervalTimer = {};
    Tell({.Is = int(Start), .Angle = _startAngle});
}

void LaserEffect::Go(LaserStatusType next) {
    Tell({.Is = int(next),
        .Angle = Angle(),
        .RotateSpeed = _lineOfSightRotateSpeed,
        .Reach = _currentPhaseData.LaserLength});
}

void LaserEffect::Proceed() {
    Change();
    const GameConfigValues& times = *DataManager::GameConfig;
    const float patience = _currentPhaseData.FindTargetTime;
    const struct {
        LaserStatusType is, next;
        float seconds;
    } steps[] = {
        {Start, FindTarget, _currentPhaseData.StartDelay},
        {FindTarget, BeforeLaunch, patience > 0 ? patience : Unlimited},
        {BeforeLaunch, Launch, times.LaserLaunchDelay},
        {Launch, AfterLaunch, times.LaserLaunchTime},
        {AfterLaunch, FindTarget, times.LaserAfterLaunchDelay},
    };
    for (const auto& step : steps)
        if (step.is == Status() && SecondsOfStep() >= step.seconds) return Go(step.next);
}

void LaserEffect::Change() {
    const float faster = _lineOfSightRotateSpeed + _currentPhaseData.IntervalStep;
    const bool isDue = _currentPhaseData.IntervalTime > 0 && _intervalTimer.ExpiredOrNotRunning();
    if (!isDue || faster > MAX_ROTATE_SPEED) return;
    _intervalTimer = TickTimer::FromSeconds(_currentPhaseData.IntervalTime);
    ChangeRotateSpeed(faster);
}

void LaserEffect::ChangeRotateSpeed(float speed) {
    _lineOfSightRotateSpeed = speed;
    if (Status() == FindTarget) Go(FindTarget);
}

// ---------------------------------------------------------------------------- display, on all peers

float LaserEffect::Angle() const {
    if (Status() == WaitingStart) return _startAngle;
    const float turned = Status() == FindTarget ? Now().RotateSpeed * SecondsOfStep() : 0;
    return std::fmod(Now().Angle + turned, 360.f);
}

void LaserEffect::Act() {
    if (IsAuthority()) Proceed();
    if (Status() == Launch) return Burn();
    if (Status() != Start && IsSeenByRunners(Object().Position(), {Now().Reach, Now().Reach})) Look();
}

void LaserEffect::Look() {
    const float reach = Status() == WaitingStart ? _currentPhaseData.LaserLength : Now().Reach;
    const CastHit hit = Draw("Sight", reach, {"Ground", "Player"});
    const bool blinks = Status() == BeforeLaunch && std::fmod(SecondsOfStep(), 0.2f) < 0.1f;
    Object().Find("Sight")->Get<Line>()->Width = blinks ? 0.16f : 0.05f;
    const bool isTarget = hit && hit.Other->Object().GetLayer() != Layer("Ground");
    if (isTarget && Status() == FindTarget && IsAuthority()) Go(BeforeLaunch);
}

void LaserEffect::Burn() {
    const CastHit hit = Draw("Beam", _maxLaserLength, {"Ground", "Player", "Npc"});
    GameObject& spark = *Object().Find("Spark");
    spark.SetActive(bool(hit));
    if (!hit) return;
    spark.SetPosition(hit.Point);
    if (Agent* agent = AgentOf(*hit.Other)) Strike(*agent);
}

void LaserEffect::Strike(Agent& agent) {
    Hurt(agent, _skillId);
}

// Draws a line from the turret to the first obstacle, and returns what the line hits.
CastHit LaserEffect::Draw(std::string_view line, float length, const LayerMask& stopping) {
    const Quaternion turn = Quaternion::FromEuler({0, 0, 90 - Angle()});
    Object().Find("Barrel")->SetRotation(turn);
    const Vector3 from = Object().Position(), way = turn * Vector3{1, 0};
    const CastHit hit = Raycast(from, way, length, stopping);
    Object().Find(line)->Get<Line>()->Points = {from, hit ? hit.Point : from + way * length};
    return hit;
}

void LaserEffect::OnStep() {
    const LaserStatusType is = Status();
    Sounds->StopSound(std::exchange(_laserWarningAudioId, -1));
    if (is == BeforeLaunch)
        _laserWarningAudioId = Sounds->Play(_warningSoundId, Object(), SameClipPlayType::StopAndPlay);
    if (is == Launch) Sounds->Play(_launchSoundId, Object(), SameClipPlayType::StopAndPlay);
    Object().Find("Sight")->SetActive(is != Start && is != Launch);
    Object().Find("Beam")->SetActive(is == Launch);
    Object().Find("Spark")->SetActive(false);
    if (is == WaitingStart) Look();
}

}  // namespace Orvanta
