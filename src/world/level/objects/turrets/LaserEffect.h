#pragma once

#include "level/format/InteractionSaves.h"
#include "level/objects/turrets/Turret.h"
#include "network/TickTimer.h"

namespace Orvanta {

struct CastHit;
struct LayerMask;

enum class LaserStatusType { WaitingStart, Start, FindTarget, BeforeLaunch, Launch, AfterLaunch };

// Turns a thin line around itself. When a runner is in it, it stops, warns, and burns along that line for a while.
class LaserEffect : public Turret, public IFromInteractionSave<UserLaserSave> {
protected:
    void SetUserData(const UserLaserSave& save) override;
    void OnPlaced(LevelSpawner& level, Vector2Int cell) override;
    void Begin() override;
    void Act() override;
    void OnStep() override;

    LaserStatusType Status() const { return LaserStatusType(Now().Is); }
    void Go(LaserStatusType next);

private:
    void Proceed();
    void GetFaster();
    float Angle() const;
    void Look();
    void Burn();
    CastHit Draw(std::string_view line, float length, const LayerMask& stopping);

    static constexpr float MAX_ROTATE_SPEED = 120;  // degrees a second
    float _maxLaserLength = 100;
    int _skillId = 0;
    int _warningSoundId = -1, _launchSoundId = -1;
    TEMPLATE_FIELDS(_maxLaserLength, _skillId, _warningSoundId, _launchSoundId)

    UserLaserSave _save;
    float _rotateSpeed = 0;
    TickTimer _intervalTimer;  // until it turns faster
    int _warning = -1;         // the sound that plays
};

}  // namespace Orvanta
