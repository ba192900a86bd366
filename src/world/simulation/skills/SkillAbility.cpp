#include "simulation/skills/SkillAbility.h"

#include <algorithm>

#include "animation/Animator.h"
#include "data/buffs/BuffType.h"
#include "data/effects/EffectData.h"
#include "data/skills/SkillData.h"
#include "interfaces/Metrics.h"
#include "match/records/GamePlayDataManager.h"
#include "simulation/OV.h"
#include "simulation/actor/OVObject.h"
#include "simulation/hero/OVHeroController.h"
#include "simulation/skills/AnimationEventHandler.h"

namespace Orvanta {

REGISTER_COMPONENT(SkillAbility)

void SkillAbility::OnCreated() {
    Ability::OnCreated();
    _owner = Object().GetInParents<OVHeroController>();
}

bool SkillAbility::CanUse(int skillId) const {
    return AbilityAuthorized() && _owner->ConditionState == ObjectConditions::Normal && skillId != 0;
}

void SkillAbility::Charge(int skillId) {
    if (!CanUse(skillId)) return;
    _currentSkillData = &DataManager::Skills[skillId];
    AttackState = AttackStates::Charge;
    _owner->MovementState = MovementStates::Skill;
}

// Starts the skill, unless the runner can't use skills now.
void SkillAbility::Use(int skillId) {
    if (!CanUse(skillId)) return;
    if (HasStateAuthority()) _owner->RemoveStatusEffect(BuffType::Stealth);
    _currentSkillData = &DataManager::Skills[skillId];
    // If the previous skill is still in use, its remaining effects stay in the list, and are spawned during
    // this one.
    for (const int id : _currentSkillData->EffectIds)
        if (const EffectData* effect = DataManager::EffectData.Find(id)) _effectData.push_back(effect);
    SkillStart();
    Metrics->Record(_owner->GetPlayerRef(), "skill_use", std::to_string(skillId));
    GamePlayDataManager::Instance().UpdateGamePlayData(_owner->GetPlayerRef(), MissionType::TotalSkillUse,
        {.MeasureType = MissionMeasureType::Count,
            .MeasureValue = 1,
            .Properties = {{MissionPropertyType::Hero, _owner->DataID}}});
}

// Starts the animation of the skill, during which SkillUpdate spawns the effects. Without an animation, all
// effects are spawned in the next tick, and the next frame ends the skill.
void SkillAbility::SkillStart() {
    const std::string& animation = _currentSkillData->AnimationName;
    if (animation.empty()) {
        for (const EffectData* effect : _effectData) SpawnNextTick(*effect);
    } else {
        GetAnimator()->Play(animation);
        GetAnimator()->Set("HookedWire", false);  // the skill also ends a swing on the wire
        _owner->MovementState = MovementStates::Skill;
    }
    _skillLengthTimer = TickTimer::FromSeconds(_currentSkillData->Length);
    AttackState = AttackStates::Update;  // the skill is in use
}

// Called in each frame. Continues the skill, or ends it if it is over or was interrupted.
void SkillAbility::RenderProcessAbility() {
    using enum ObjectConditions;
    if (AttackState == AttackStates::Idle) return;
    const ObjectConditions condition = _owner->ConditionState;
    const bool canAct = (condition == Normal || condition == Damaged) && AbilityAuthorized();
    if (!canAct) return Clear();  // not SkillEnd, which would also enable the controls
    // A jump, for example, replaces the state Skill and so interrupts the skill. A skill without an animation
    // doesn't set this state, so it ends at once.
    const bool isInSkill = _owner->MovementState == MovementStates::Skill;
    const bool isCharging = AttackState == AttackStates::Charge;
    const bool isInUse = AttackState == AttackStates::Update && !_skillLengthTimer.ExpiredOrNotRunning();
    const bool goesOn = isInSkill && (isCharging || isInUse);
    if (!goesOn) return SkillEnd();
    if (isInUse) SkillUpdate();
}

// Spawns an effect that is due. If several are due, each frame spawns one.
void SkillAbility::SkillUpdate() {
    constexpr float tolerance = 0.001f;  // for rounding errors
    const float seconds = _currentSkillData->Length - _skillLengthTimer.RemainingSeconds() + tolerance;
    const auto isDue = [seconds](const EffectData* effect) { return seconds >= effect->DelayTime; };
    const auto dueEffect = std::ranges::find_if(_effectData, isDue);
    if (dueEffect == _effectData.end()) return;
    SpawnNextTick(**dueEffect);
    _effectData.erase(dueEffect);
}

void SkillAbility::SpawnNextTick(const EffectData& effect) const {
    if (auto* handler = Object().Get<AnimationEventHandler>()) handler->OnEvent(*_currentSkillData, effect);
}

void SkillAbility::SkillEnd() {
    Clear();
    const GamePhase phase = OV::CurrentPhase();
    if (phase != GamePhase::Countdown && phase != GamePhase::RoundResult) _owner->Controllable = true;
    // Return to Idle, from which the next tick starts Running again if the runner moves. But if a jump, for
    // example, has interrupted the skill, the jump goes on.
    const MovementStates state = _owner->MovementState;
    if (state == MovementStates::Skill || state == MovementStates::Running)
        _owner->MovementState = MovementStates::Idle;
}

void SkillAbility::Clear() {
    AttackState = AttackStates::Idle;
    _effectData.clear();
    _currentSkillData = nullptr;
    _skillLengthTimer = {};
}

}  // namespace Orvanta
