#pragma once

#include <vector>

#include "network/TickTimer.h"
#include "simulation/actor/Ability.h"

namespace Orvanta {

struct EffectData;
class OVHeroController;
struct SkillData;

// The stages of a skill. While a skill is in use, its stage is Update. Start isn't used.
enum class AttackStates { Idle, Start, Update, Interrupted, Charge };

// Performs a hero's skill: plays its animation, and spawns its effects after their delays. It is updated in
// each frame.
class SkillAbility final : public Ability {
public:
    void Use(int skillId);
    void Charge(int skillId);  // prepares a skill without using it; not used yet
    void Interrupt() { AttackState = AttackStates::Interrupted; }  // the skill ends in the next frame
    void Clear();

    AttackStates AttackState = AttackStates::Idle;

private:
    void OnCreated() override;
    void RenderProcessAbility() override;
    bool CanUse(int skillId) const;
    void SkillStart();
    void SkillUpdate();
    void SkillEnd();
    void SpawnNextTick(const EffectData& effect) const;

    OVHeroController* _owner = nullptr;
    const SkillData* _currentSkillData = nullptr;
    TickTimer _skillLengthTimer;
    std::vector<const EffectData*> _effectData;  // not spawned yet
};

}  // namespace Orvanta
