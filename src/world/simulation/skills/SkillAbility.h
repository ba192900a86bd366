#pragma once

#include <vector>

#include "network/TickTimer.h"
#include "simulation/actor/Ability.h"

namespace Orvanta {

struct EffectData;
class OVHeroController;
struct SkillData;

enum class AttackStates { Idle, Start, Update, Interrupted, Charge };

// Performs a hero's skill: its animation, and its effects when they are due. It goes on from frame to frame.
class SkillAbility final : public Ability {
public:
    void Use(int skillId);
    void Charge(int skillId);                                      // holds it back; nothing does so yet
    void Interrupt() { AttackState = AttackStates::Interrupted; }  // ends with the next frame
    void Clear();

    AttackStates AttackState = AttackStates::Idle;

private:
    void OnCreated() override;
    void RenderProcessAbility() override;
    bool CanUse(int skillId) const;
    void SkillStart();
    void SkillUpdate();
    void SkillEnd();
    void HandOver(const EffectData& effect) const;

    OVHeroController* _owner = nullptr;
    const SkillData* _currentSkillData = nullptr;
    TickTimer _skillLengthTimer;
    std::vector<const EffectData*> _effectData;  // still to come
};

}  // namespace Orvanta
