#pragma once

#include "level/format/InteractionSaves.h"
#include "level/objects/turrets/Turret.h"
#include "network/TickTimer.h"

namespace Orvanta {

struct CastHit;
struct LayerMask;

enum class LaserStatusType { WaitingStart, Start, FindTarget, BeforeLaunch, Launch, AfterLaunch };

struct LaserPhaseData {
    float PhaseDuration = 0;
    float LaserLength = 10;  // of the line that looks for somebody
    float LineOfSightRotateSpeed = 2;
    float FindTargetTime = 0;  // after which it fires even if it has found nobody; 0 is never
    float StartDelay = 0;
    float IntervalTime = 0, IntervalStep = 0;  // so often it turns so much faster
    TEMPLATE_FIELDS(PhaseDuration, LaserLength, LineOfSightRotateSpeed, FindTargetTime, StartDelay,
        IntervalTime, IntervalStep)
};

// Turns a thin line around itself. When a runner is in it, it stops, warns, and burns along that line for a while.
class LaserEffect : public Turret, public IFromInteractionSave<UserLaserSave> {
protected:
    void SetUserData(const UserLaserSave& save) override;
    void OnPlaced(LevelSpawner& level, Vector2Int cell) override;
    void Begin() override;
    void Act() override;
    void OnStep() override;

    virtual void Change();              // on the authority, in each tick: it turns faster
    virtual void Strike(Agent& agent);  // on all peers
    void ChangeRotateSpeed(float speed);
    LaserStatusType Status() const { return LaserStatusType(Now().Is); }

    LaserPhaseData _currentPhaseData;

private:
    using enum LaserStatusType;

    void Proceed();
    void Go(LaserStatusType next);
    float Angle() const;
    void Look();
    void Burn();
    CastHit Draw(std::string_view line, float length, const LayerMask& stopping);

    float _startAngle = 0;
    float _maxLaserLength = 100;
    int _skillId = 0;
    int _warningSoundId = -1, _launchSoundId = -1;
    TEMPLATE_FIELDS(_startAngle, _maxLaserLength, _skillId, _warningSoundId, _launchSoundId)

    float _lineOfSightRotateSpeed = 0;
    TickTimer _intervalTimer;  // until it turns faster
    int _laserWarningAudioId = -1;
};

}  // namespace Orvanta
