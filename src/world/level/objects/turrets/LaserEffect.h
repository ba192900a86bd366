#pragma once

#include "level/format/InteractionSaves.h"
#include "level/objects/turrets/Turret.h"
#include "network/TickTimer.h"

namespace Orvanta {

struct CastHit;
struct LayerMask;

enum class LaserStatusType {
    WaitingStart,  // at rest, before and after the race
    Start,         // waits for StartDelay when the race has begun
    FindTarget,
    BeforeLaunch,  // warns
    Launch,        // fires
    AfterLaunch
};

struct LaserPhaseData {
    float PhaseDuration = 0;
    float LaserLength = 10;  // of the line of sight, in cells
    float LineOfSightRotateSpeed = 2;
    float FindTargetTime = 0;  // seconds after which it fires without a target; 0 is never
    float StartDelay = 0;
    // Every IntervalTime seconds, the line of sight turns faster by IntervalStep. If IntervalTime is 0, the
    // speed never rises.
    float IntervalTime = 0, IntervalStep = 0;
    TEMPLATE_FIELDS(PhaseDuration, LaserLength, LineOfSightRotateSpeed, FindTargetTime, StartDelay,
        IntervalTime, IntervalStep)
};

// A turret whose line of sight turns around it. When a runner gets into the line of sight, the laser stops
// turning, warns, and then fires along this line.
class LaserEffect : public Turret, public IFromInteractionSave<UserLaserSave> {
protected:
    void SetUserData(const UserLaserSave& save) override;
    void OnPlaced(LevelSpawner& level, Vector2Int cell) override;
    void OnRaceStart() override;
    void OnRaceTick() override;
    void OnStepStarted() override;

    virtual void UpdateDifficulty();       // called on the authority in each tick; raises the speed
    virtual void OnBeamHit(Agent& agent);  // called on all peers in each tick of the contact
    void ChangeRotateSpeed(float speed);
    LaserStatusType Status() const { return LaserStatusType(CurrentStep().Status); }
    bool IsOutsideRace() const { return Status() == LaserStatusType::WaitingStart; }

    LaserPhaseData _currentPhaseData;  // only a PhaseLaserEffect has several phases

private:
    using enum LaserStatusType;

    void StartNextStatusIfDue();
    void StartStatus(LaserStatusType status);
    float CurrentAngle() const;
    void UpdateSight();
    void UpdateBeam();
    CastHit DrawLineToObstacle(std::string_view child, float length, const LayerMask& obstacles);

    float _startAngle = 0;
    float _maxLaserLength = 100;
    int _skillId = 0;
    int _warningSoundId = -1, _launchSoundId = -1;
    TEMPLATE_FIELDS(_startAngle, _maxLaserLength, _skillId, _warningSoundId, _launchSoundId)

    float _lineOfSightRotateSpeed = 0;
    TickTimer _intervalTimer;  // until the next rise of the speed
    static constexpr int NoAudio = -1;
    int _laserWarningAudioId = NoAudio;  // of the warning sound while it plays
};

}  // namespace Orvanta
