#include "level/objects/turrets/LaserEffect.h"

#include <algorithm>
#include <cmath>

#include "collision/Queries.h"
#include "data/constants/GameConfigData.h"
#include "match/camera/UsualView.h"
#include "objects/GameObject.h"
#include "ports/Sounds.h"
#include "show/Line.h"
#include "simulation/actor/Agent.h"

namespace Orvanta {

REGISTER_COMPONENT(LaserEffect)

using enum LaserStatusType;

// Maps can come from anybody: what the editor wouldn't let them have is the nearest that it would.
void LaserEffect::SetUserData(const UserLaserSave& save) {
    _save = save;
    _save.StartTime = std::max(save.StartTime, 0.f);
    _save.LaserLength = std::clamp(save.LaserLength, 1.f, _maxLaserLength);
    _save.LineOfSightRotateSpeed = std::clamp(save.LineOfSightRotateSpeed, 0.f, MAX_ROTATE_SPEED);
    if (save.IntervalTime > 0) _save.IntervalTime = std::max(save.IntervalTime, 1.f);
    _save.IntervalStep = std::max(save.IntervalStep, 0.f);
}

void LaserEffect::OnPlaced(LevelSpawner& level, Vector2Int cell) {
    Turret::OnPlaced(level, cell);
    Take({});
}

// --------------------------------------------------------------------------- what it does next, on the authority

void LaserEffect::Begin() {
    _rotateSpeed = _save.LineOfSightRotateSpeed;
    _intervalTimer = {};
    Tell({.Is = int(Start), .Angle = _save.StartAngle});
}

void LaserEffect::Go(LaserStatusType next) {
    Tell({.Is = int(next), .Angle = Angle(), .RotateSpeed = _rotateSpeed});
}

void LaserEffect::Proceed() {
    GetFaster();
    const GameConfigValues& times = *DataManager::GameConfig;
    const struct {
        LaserStatusType is, next;
        float seconds;
    } steps[] = {
        {Start, FindTarget, _save.StartTime},
        {BeforeLaunch, Launch, times.LaserLaunchDelay},
        {Launch, AfterLaunch, times.LaserLaunchTime},
        {AfterLaunch, FindTarget, times.LaserAfterLaunchDelay},
    };
    for (const auto& step : steps)
        if (step.is == Status() && SecondsOfStep() >= step.seconds) return Go(step.next);
}

void LaserEffect::GetFaster() {
    const float faster = _rotateSpeed + _save.IntervalStep;
    if (_save.IntervalTime <= 0 || _save.IntervalStep <= 0 || faster > MAX_ROTATE_SPEED ||
        !_intervalTimer.ExpiredOrNotRunning())
        return;
    _intervalTimer = TickTimer::FromSeconds(_save.IntervalTime);
    _rotateSpeed = faster;
    if (Status() == FindTarget) Go(FindTarget);
}

// ------------------------------------------------------------------------------------------ what all peers see

float LaserEffect::Angle() const {
    if (Status() == WaitingStart) return _save.StartAngle;
    const float turned = Status() == FindTarget ? Now().RotateSpeed * SecondsOfStep() : 0;
    return std::fmod(Now().Angle + turned, 360.f);
}

void LaserEffect::Act() {
    if (Decides()) Proceed();
    if (Status() == Launch) return Burn();
    const float reach = _save.LaserLength;
    if (Status() != Start && IsSeenByRunners(Object().Position(), {reach, reach})) Look();
}

void LaserEffect::Look() {
    const CastHit hit = Draw("Sight", _save.LaserLength, {"Ground", "Player"});
    const bool blinks = Status() == BeforeLaunch && std::fmod(SecondsOfStep(), 0.2f) < 0.1f;
    Object().Find("Sight")->Get<Line>()->Width = blinks ? 0.16f : 0.05f;
    const bool isTarget = hit && hit.Other->Object().GetLayer() != Layer("Ground");
    if (isTarget && Status() == FindTarget && Decides()) Go(BeforeLaunch);
}

void LaserEffect::Burn() {
    const CastHit hit = Draw("Beam", _maxLaserLength, {"Ground", "Player", "Npc"});
    GameObject& spark = *Object().Find("Spark");
    spark.SetActive(bool(hit));
    if (!hit) return;
    spark.SetPosition(hit.Point);
    if (Agent* agent = AgentOf(*hit.Other)) Hurt(*agent, _skillId);
}

// From the turret to whatever is in the way.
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
    Sounds->StopSound(std::exchange(_warning, -1));
    if (is == BeforeLaunch)
        _warning = Sounds->Play(_warningSoundId, Object(), SameClipPlayType::StopAndPlay);
    if (is == Launch) Sounds->Play(_launchSoundId, Object(), SameClipPlayType::StopAndPlay);
    Object().Find("Sight")->SetActive(is != Start && is != Launch);
    Object().Find("Beam")->SetActive(is == Launch);
    Object().Find("Spark")->SetActive(false);
    if (is == WaitingStart) Look();
}

}  // namespace Orvanta
