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

// Fires an effect every few seconds, always in the same direction: to the left at 0 degrees, down at 90.
// Unless the map has it always on, it waits until a runner has come near.
class Shooter : public Turret {
protected:
    template <class Save, class Row>
    void Load(const Save& save, const Row* row);

private:
    enum { Resting, Firing };

    void Begin() override {
        _nextShot = TickTimer::FromSeconds(_duration);
        _isVisible = _alwaysOn;
    }
    void Act() override;
    void OnStep() override;
    void Fire();

    float _warning = 0.5f;  // seconds from the start of the animation to the shot
    TEMPLATE_FIELDS(_warning)

    const EffectData* _effect = nullptr;  // null if it never fires
    const SkillData* _skill = nullptr;
    int _skillLevel = 1;
    float _duration = 1, _angle = 0;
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

// Maps can come from other players, so the limits of the editor are enforced here.
template <class Save, class Row>
void Shooter::Load(const Save& save, const Row* row) {
    if (!row) {
        DebugPrint::LogWarning("LevelSpawner", "There is no {0} {1}.", ClassName(), save.ProjectileID);
        return Object().SetActive(false);
    }
    _duration = std::clamp(save.Duration, 1.f, 10.f);
    _skillLevel = std::clamp(save.SkillLevel, 1, 5);
    _angle = save.Angle;
    _alwaysOn = save.AlwaysOn;
    _effect = DataManager::EffectData.Find(row->EffectID);
    _skill = DataManager::Skills.Find(row->SkillID);
    LoadEffect(row->EffectID);

    const Vector3 way = Quaternion::FromEuler({0, 0, _angle - 180}) * Vector3{1, 0};
    const float climb = AngleOf({std::abs(way.x), way.y});
    if (way.y < -0.5f)  // a shooter that points down hangs from the ceiling
        Object().Find("Model/Foot")->SetRotation(Quaternion::FromEuler({0, 0, 180}));
    if constexpr (requires { row->MaterialBodyPath; })
        Object().Find("Model/Foot/Stand")->Get<Visual>()->SetAsset(row->MaterialBodyPath);
    GameObject& barrel = *Object().Find("Model/Barrel");
    barrel.SetRotation(Quaternion::FromEuler({0, way.x < -0.001f ? 180.f : 0.f, climb}));
    barrel.Get<Visual>()->SetAsset(row->MaterialPanelPath);
}

void Shooter::Act() {
    if (!_effect || !IsAuthority()) return;
    _isVisible = _isVisible || IsSeenByRunners(Object().Position());
    if (Now().Is == Firing) {
        if (SecondsOfStep() >= _warning) Fire();
    } else if (_isVisible && _nextShot.RemainingSeconds() <= _warning) {
        Tell({.Is = Firing});
    }
}

void Shooter::OnStep() {
    if (Now().Is == Firing) Object().GetInChildren<Animator>()->SetTrigger("Shoot");
}

void Shooter::Fire() {
    Take({});
    _nextShot = TickTimer::FromSeconds(_duration);
    // The effect starts at the muzzle: its position in the table, turned by the shooter's angle. For shooters
    // that point up or down, the y component is also mirrored. SpawnEffect adds the unturned position, so it
    // is subtracted here.
    const Vector3 out = _effect->Position;
    const float turn = _angle * float(std::numbers::pi / 180), sin = std::sin(turn), cos = std::cos(turn);
    const Vector3 offset{out.x * cos + out.y * sin + out.x, out.y * cos + out.x * sin + out.y, out.z};
    SpawnEffect(*_effect, {.Place = Object().Position() - offset,
                              .Angle = _angle - 180,
                              .Skill = _skill,
                              .SkillLevel = _skillLevel});
}

}  // namespace Orvanta
