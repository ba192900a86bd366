#include <cmath>

#include "controls/abilities/AbilityUI.h"
#include "data/heroes/HeroData.h"
#include "data/skills/SkillData.h"
#include "effects/Aim.h"
#include "interfaces/Sounds.h"
#include "simulation/OV.h"
#include "simulation/actor/OVObject.h"
#include "simulation/hero/OVHeroController.h"
#include "simulation/skills/SkillManager.h"
#include "simulation/stats/StatsStorage.h"

namespace Orvanta {

// The hero's skill. If it is a combo of several skills, shows the one that is cooling down.
class ActiveSkillUI final : public AbilityUI {
    State StateOf(const OVHeroController& runner) const override;
    void OnReady() const override { Sounds->Play(SoundName::SkillReady, SameClipPlayType::StopAndPlay); }
};
REGISTER_COMPONENT(ActiveSkillUI)

namespace {

struct SkillWait {
    float Remaining = 0, Total = 0;  // seconds
};

// Returns how long the player must wait for a skill. The first skill also needs a charged gauge, unless it
// begins a combo. At the start of a race, the gauge is still filling although no cooldown is running. All
// other skills only have a cooldown.
SkillWait GetSkillWait(const SkillData& skill, bool isFirstSkill, float cooldown, const StatsStorage& stats) {
    if (skill.StateType == SkillStateType::Combo)
        return {cooldown, stats.GetValue(StatType::SkillComboCooldown)};
    const float cost = stats.GetValue(StatType::SkillCost);
    const float recoveryPerSecond = stats.GetValue(StatType::SkillRecovery);
    if (recoveryPerSecond <= 0) return {cooldown, cooldown};
    const float missing = isFirstSkill ? cost - stats.GetValue(StatType::SkillGauge) : 0;
    return {std::max(cooldown, missing / recoveryPerSecond), cost / recoveryPerSecond};
}

// Returns the skill, followed by the skills that continue it in a combo.
std::vector<const SkillData*> SkillsFrom(const SkillData& firstSkill) {
    std::vector<const SkillData*> skills;
    const SkillData* skill = &firstSkill;
    while (skill && skills.size() < SkillTrigger::MaxComboLength) {
        skills.push_back(skill);
        skill = DataManager::Skills.Find(skill->NextId);
    }
    return skills;
}

}  // namespace

AbilityUI::State ActiveSkillUI::StateOf(const OVHeroController& runner) const {
    const HeroData* hero = DataManager::GetHero(runner.DataID);
    const SkillData* firstSkill = hero ? DataManager::Skills.Find(hero->SkillId) : nullptr;
    if (!firstSkill) return {.IsShown = false};
    State state{.ShowsCharge = true,
        .Icon = firstSkill->IconPath,
        .Frame = firstSkill->IconFramePath,
        .Glow = firstSkill->IconGlowPath};
    if (OV::CurrentPhase() == GamePhase::Countdown) return state;

    // If the player has to wait for one of the skills, shows how far its cooldown or gauge is.
    const std::string& playerId = runner.Actor()->PlayerID;
    for (const SkillData* skill : SkillsFrom(*firstSkill)) {
        const float cooldown =
            SkillManager::GetSkillCooldown(playerId, skill->ID).Cooldown.RemainingSeconds();
        const SkillWait wait = GetSkillWait(*skill, skill == firstSkill, cooldown, runner.Stats());
        const bool isReady = wait.Remaining <= 0;
        if (isReady) continue;
        state.ContinuesCombo = skill->StateType == SkillStateType::Combo && skill->NextId > 0;
        const float elapsedFraction = std::clamp(1 - wait.Remaining / wait.Total, 0.f, 1.f);
        state.Charge = int(std::ceil(elapsedFraction * 100));
        return state;
    }
    state.IsReady = true;
    state.ShowsCharge = false;
    state.CanAim = CanAim(*firstSkill);
    return state;
}

}  // namespace Orvanta
