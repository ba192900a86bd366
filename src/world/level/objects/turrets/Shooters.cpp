#include <algorithm>
#include <cmath>
#include <numbers>

#include "animation/Animator.h"
#include "core/Angle.h"
#include "data/effects/EffectData.h"
#include "data/npcs/HazardData.h"
#include "data/skills/SkillData.h"
#include "effects/SpawnEffect.h"
#include "foundations/DebugPrint.h"
#include "level/format/InteractionSaves.h"
#include "level/objects/turrets/Turret.h"
#include "match/camera/HalfViewSize.h"
#include "match/pools/LoadEffect.h"
#include "network/TickTimer.h"
#include "objects/GameObject.h"
#include "show/Visual.h"

namespace Orvanta {

// A turret that fires an effect every few seconds, always in the same direction: to the left at 0 degrees,
// down at 90. It starts when a runner has come near, or with the race if the map sets AlwaysOn.
class Shooter : public Turret {
protected:
    template <class Save, class Row>
    void Load(const Save& save, const Row* row);  // the row is null if the map names an unknown shooter

private:
    enum { Resting = AtRest, Firing };

    template <class Row>
    void ShowModel(const Row& row);
    void TurnModel();
    void OnRaceStart() override {
        _nextShot = TickTimer::FromSeconds(_shotInterval);
        _isVisible = _alwaysOn;
    }
    void OnRaceTick() override;
    void OnStepStarted() override;
    void Fire();
    Vector3 MuzzlePosition() const;

    float _warning = 0.5f;  // seconds from the start of the animation to the shot
    TEMPLATE_FIELDS(_warning)

    const EffectData* _effect = nullptr;  // null if it never fires
    const SkillData* _skill = nullptr;
    int _skillLevel = 1;
    float _shotInterval = 1;  // seconds
    float _angle = 0;
    bool _alwaysOn = true;
    bool _isVisible = false;  // true once a runner has been near, or if _alwaysOn
    TickTimer _nextShot;      // only used on the authority
};

class ProjectileShooter final : public Shooter, public IFromInteractionSave<UserProjectileShooterSave> {
    void SetUserData(const UserProjectileShooterSave& save) override {
        Load(save, DataManager::ProjectileShooterData.Find(save.ProjectileID));
    }
};
REGISTER_COMPONENT(ProjectileShooter)

class PassingTurret final : public Shooter, public IFromInteractionSave<UserPassingTurretSave> {
    void SetUserData(const UserPassingTurretSave& save) override {
        Load(save, DataManager::PassingTurretData.Find(save.ProjectileID));
    }
};
REGISTER_COMPONENT(PassingTurret)

// ------------------------------------------------------------------------------ functions of Shooter

template <class Save, class Row>
void Shooter::Load(const Save& save, const Row* row) {
    if (!row) {
        DebugPrint::LogWarning("LevelSpawner", "Can't place a {0}: its table has no row with the id {1}.",
            ClassName(), save.ProjectileID);
        return Object().SetActive(false);
    }
    // The editor has the same limits. They are enforced here too, because maps can come from other players.
    constexpr float minShotInterval = 1, maxShotInterval = 10;
    constexpr int minLevel = 1, maxLevel = 5;
    _shotInterval = std::clamp(save.Duration, minShotInterval, maxShotInterval);
    _skillLevel = std::clamp(save.SkillLevel, minLevel, maxLevel);
    _angle = save.Angle;
    _alwaysOn = save.AlwaysOn;
    _effect = DataManager::EffectData.Find(row->EffectID);
    _skill = DataManager::Skills.Find(row->SkillID);
    LoadEffect(row->EffectID);  // in advance, so that the first shot needn't wait for the effect's files
    ShowModel(*row);
}

template <class Row>
void Shooter::ShowModel(const Row& row) {
    const std::string& barrelAsset = row.MaterialPanelPath;
    Object().Find("Model/Barrel")->Get<Visual>()->SetAsset(barrelAsset);
    if constexpr (requires { row.MaterialBodyPath; }) {  // only one of the two tables has this column
        const std::string& standAsset = row.MaterialBodyPath;
        Object().Find("Model/Foot/Stand")->Get<Visual>()->SetAsset(standAsset);
    }
    TurnModel();
}

// Turns the barrel in the direction of the shots, and the foot to the floor or the ceiling.
void Shooter::TurnModel() {
    const float angleFromRight = _angle - 180;  // at an _angle of 0, the shooter points to the left
    const Vector3 direction = Quaternion::FromEuler({0, 0, angleFromRight}) * Vector3{1, 0};
    const bool pointsDown = direction.y < -0.5f;
    const float footAngle = pointsDown ? 180.f : 0.f;  // a shooter that points down hangs from the ceiling
    Object().Find("Model/Foot")->SetRotation(Quaternion::FromEuler({0, 0, footAngle}));
    // To point to the left, the barrel is turned around its upright axis, so that it isn't upside down.
    constexpr float roundingError = 0.001f;
    const bool pointsLeft = direction.x < -roundingError;
    const float turn = pointsLeft ? 180.f : 0.f;
    const float elevation = AngleOf({std::abs(direction.x), direction.y});  // above the horizontal
    Object().Find("Model/Barrel")->SetRotation(Quaternion::FromEuler({0, turn, elevation}));
}

void Shooter::OnRaceTick() {
    if (!_effect || !IsAuthority()) return;
    _isVisible = _isVisible || IsSeenByRunners(Object().Position());
    const bool isFiring = CurrentStep().Status == Firing;
    const bool isShotNear = _nextShot.RemainingSeconds() <= _warning;
    if (isFiring && StepAge() >= _warning) Fire();
    if (!isFiring && _isVisible && isShotNear) StartStep({.Status = Firing});
}

void Shooter::OnStepStarted() {
    if (CurrentStep().Status == Firing) Object().GetInChildren<Animator>()->SetTrigger("Shoot");
}

void Shooter::Fire() {
    ApplyStep({.Status = Resting});
    _nextShot = TickTimer::FromSeconds(_shotInterval);
    const Vector3 addedBySpawnEffect = _effect->Position;  // so it must be subtracted here
    SpawnEffect(*_effect, {.Place = MuzzlePosition() - addedBySpawnEffect,
                              .Angle = _angle - 180,
                              .Skill = _skill,
                              .SkillLevel = _skillLevel});
}

// Returns where the shots appear.
Vector3 Shooter::MuzzlePosition() const {
    // The offset of the muzzle from a shooter that points to the right, which is an _angle of 180 degrees.
    const Vector3 offset = _effect->Position;
    const float radians = _angle * float(std::numbers::pi / 180);
    const float sin = std::sin(radians), cos = std::cos(radians);
    // This intentionally isn't a rotation, in which `offset.y * sin` would be subtracted. So if the shooter
    // points up or down, the muzzle is on the other side of the barrel.
    const Vector3 offsetToShooter{offset.x * cos + offset.y * sin, offset.y * cos + offset.x * sin};
    return Object().Position() - offsetToShooter;
}

}  // namespace Orvanta
