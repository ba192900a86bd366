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
    // Every IntervalTime seconds, the laser turns faster by IntervalStep. 0 seconds stands for never.
    const bool turnsFasterOverTime = save.IntervalTime > 0;
    constexpr float minInterval = 1;
    _startAngle = save.StartAngle;
    _currentPhaseData = {
        .LaserLength = std::clamp(save.LaserLength, 1.f, _maxLaserLength),
        .LineOfSightRotateSpeed = std::clamp(save.LineOfSightRotateSpeed, 0.f, MAX_ROTATE_SPEED),
        .StartDelay = std::max(save.StartTime, 0.f),
        .IntervalTime = turnsFasterOverTime ? std::max(save.IntervalTime, minInterval) : 0,
        .IntervalStep = std::max(save.IntervalStep, 0.f),
    };
}

void LaserEffect::OnPlaced(LevelSpawner& level, Vector2Int cell) {
    Turret::OnPlaced(level, cell);
    const Step atRest;
    ApplyStep(atRest);
}

// ------------------------------------------------------------------- steps, chosen by the authority

void LaserEffect::OnRaceStart() {
    _lineOfSightRotateSpeed = _currentPhaseData.LineOfSightRotateSpeed;
    _intervalTimer = {};
    StartStep({.Status = int(Start), .Angle = _startAngle});
}

void LaserEffect::StartStatus(LaserStatusType status) {
    StartStep({.Status = int(status),
        .Angle = CurrentAngle(),
        .RotateSpeed = _lineOfSightRotateSpeed,
        .Length = _currentPhaseData.LaserLength});
}

void LaserEffect::StartNextStatusIfDue() {
    const GameConfigValues& times = *DataManager::GameConfig;
    const bool isSearchLimited = _currentPhaseData.FindTargetTime > 0;
    const float maxSearchTime = isSearchLimited ? _currentPhaseData.FindTargetTime : Unlimited;
    struct Transition {
        LaserStatusType From, To;
        float Duration;  // of the status `From`, in seconds
    };
    const Transition transitions[] = {
        {Start, FindTarget, _currentPhaseData.StartDelay},
        {FindTarget, BeforeLaunch, maxSearchTime},  // earlier if UpdateSight detects a runner
        {BeforeLaunch, Launch, times.LaserLaunchDelay},
        {Launch, AfterLaunch, times.LaserLaunchTime},
        {AfterLaunch, FindTarget, times.LaserAfterLaunchDelay},
    };
    for (const Transition& transition : transitions)
        if (transition.From == Status() && StepAge() >= transition.Duration)
            return StartStatus(transition.To);
}

void LaserEffect::UpdateDifficulty() {
    const float nextSpeed = _lineOfSightRotateSpeed + _currentPhaseData.IntervalStep;
    const bool turnsFasterOverTime = _currentPhaseData.IntervalTime > 0;
    const bool isDue = turnsFasterOverTime && _intervalTimer.ExpiredOrNotRunning();
    if (!isDue || nextSpeed > MAX_ROTATE_SPEED) return;
    _intervalTimer = TickTimer::FromSeconds(_currentPhaseData.IntervalTime);
    ChangeRotateSpeed(nextSpeed);
}

void LaserEffect::ChangeRotateSpeed(float speed) {
    _lineOfSightRotateSpeed = speed;
    if (Status() == FindTarget) StartStatus(FindTarget);  // sends the new speed to clients
}

// ---------------------------------------------------------------------------- display, on all peers

float LaserEffect::CurrentAngle() const {
    if (IsOutsideRace()) return _startAngle;
    const bool isTurning = Status() == FindTarget;
    const float turnedAngle = isTurning ? CurrentStep().RotateSpeed * StepAge() : 0;
    return std::fmod(CurrentStep().Angle + turnedAngle, 360.f);
}

void LaserEffect::OnRaceTick() {
    if (IsAuthority()) {
        UpdateDifficulty();
        StartNextStatusIfDue();
    }
    if (Status() == Launch) return UpdateBeam();
    const float length = CurrentStep().Length;
    if (Status() != Start && IsSeenByRunners(Object().Position(), {length, length})) UpdateSight();
}

// Displays the line of sight. On the authority, this also detects runners in the line of sight.
void LaserEffect::UpdateSight() {
    constexpr float width = 0.05f, blinkWidth = 0.16f;
    constexpr float blinkInterval = 0.2f;  // seconds
    // During the race, the length comes from the authority, because only the authority knows which
    // LaserPhaseData applies.
    const float length = IsOutsideRace() ? _currentPhaseData.LaserLength : CurrentStep().Length;
    const CastHit hit = DrawLineToObstacle("Sight", length, {"Ground", "Player"});
    const bool isBlinking = Status() == BeforeLaunch;
    const bool isWide = isBlinking && std::fmod(StepAge(), blinkInterval) < blinkInterval / 2;
    Object().Find("Sight")->Get<Line>()->Width = isWide ? blinkWidth : width;
    const bool hitsRunner = hit && hit.Other->Object().GetLayer() != Layer("Ground");
    if (hitsRunner && Status() == FindTarget && IsAuthority()) StartStatus(BeforeLaunch);
}

void LaserEffect::UpdateBeam() {
    const CastHit hit = DrawLineToObstacle("Beam", _maxLaserLength, {"Ground", "Player", "Npc"});
    GameObject& spark = *Object().Find("Spark");
    spark.SetActive(bool(hit));
    if (!hit) return;
    spark.SetPosition(hit.Point);
    if (Agent* agent = AgentOf(*hit.Other)) OnBeamHit(*agent);
}

void LaserEffect::OnBeamHit(Agent& agent) {
    Hurt(agent, _skillId);
}

// Turns the barrel to the current angle, and draws a line from there to the first obstacle. Returns what the
// line hits.
CastHit LaserEffect::DrawLineToObstacle(std::string_view child, float length, const LayerMask& obstacles) {
    // CurrentAngle is 0 at the top and counts clockwise. Rotations begin at the right and turn the other way.
    const Quaternion rotation = Quaternion::FromEuler({0, 0, 90 - CurrentAngle()});
    Object().Find("Barrel")->SetRotation(rotation);
    const Vector3 start = Object().Position(), direction = rotation * Vector3{1, 0};
    const CastHit hit = Raycast(start, direction, length, obstacles);
    const Vector3 end = hit ? hit.Point : start + direction * length;
    Object().Find(child)->Get<Line>()->Points = {start, end};
    return hit;
}

void LaserEffect::OnStepStarted() {
    const LaserStatusType status = Status();
    const bool waitsForStartDelay = status == Start;
    const bool isFiring = status == Launch;
    Sounds->StopSound(_laserWarningAudioId);
    _laserWarningAudioId = NoAudio;
    if (status == BeforeLaunch)
        _laserWarningAudioId = Sounds->Play(_warningSoundId, Object(), SameClipPlayType::StopAndPlay);
    if (isFiring) Sounds->Play(_launchSoundId, Object(), SameClipPlayType::StopAndPlay);
    Object().Find("Sight")->SetActive(!waitsForStartDelay && !isFiring);
    Object().Find("Beam")->SetActive(isFiring);
    Object().Find("Spark")->SetActive(false);  // UpdateBeam shows it where the beam hits something
    if (IsOutsideRace()) UpdateSight();        // during the race, OnRaceTick does this
}

}  // namespace Orvanta
