#include <cmath>
#include <optional>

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

// Shows the hero's skill. If it is a combo of several skills, the gauge shows the wait for the first one that
// can't be used yet.
class ActiveSkillUI final : public AbilityUI {
    State StateOf(const OVHeroController& runner) const override;
    void OnReady() const override { Sounds->Play(SoundName::SkillReady, SameClipPlayType::StopAndPlay); }
};
REGISTER_COMPONENT(ActiveSkillUI)

namespace {

// How long the player must wait until a skill can be used.
struct SkillWait {
    float RemainingSeconds, TotalSeconds;
    bool CanContinueCombo = false;  // during this wait, another press uses the next skill of the combo
};

// Returns how long the player must wait for a skill whose cooldown ends in `cooldown` seconds.
SkillWait FindWait(
    const SkillData& skill, bool followsOtherSkill, float cooldown, const StatsStorage& stats) {
    if (skill.StateType == SkillStateType::Combo)
        return {.RemainingSeconds = cooldown,
            .TotalSeconds = stats.GetValue(StatType::SkillComboCooldown),
            .CanContinueCombo = skill.NextId > 0};
    const float cost = stats.GetValue(StatType::SkillCost);
    const float recoveryPerSecond = stats.GetValue(StatType::SkillRecovery);
    if (recoveryPerSecond <= 0) return {cooldown, cooldown};
    // Each use takes the cost from the gauge, and the cooldown lasts until the gauge has refilled enough for
    // the next use. But at the start of a race, there is no cooldown, although the gauge may be too low.
    const float missingGauge = followsOtherSkill ? 0 : cost - stats.GetValue(StatType::SkillGauge);
    const float secondsUntilGaugeSuffices = missingGauge / recoveryPerSecond;
    return {.RemainingSeconds = std::max(cooldown, secondsUntilGaugeSuffices),
        .TotalSeconds = cost / recoveryPerSecond};
}

// Finds the first skill of the combo that can't be used yet, and returns how long the player must wait for
// it. The wait for a later skill counts too, because a skill of a combo can only be used if the next one is
// ready. Empty if the player needn't wait for any of the skills.
std::optional<SkillWait> FindFirstWait(const SkillData& firstSkill, const OVHeroController& runner) {
    const std::string& playerId = runner.Actor()->PlayerID;
    const SkillData* skill = &firstSkill;
    for (int i = 0; skill && i < SkillTrigger::MaxComboLength; ++i) {
        const bool followsOtherSkill = skill != &firstSkill;
        const float cooldown =
            SkillManager::GetSkillCooldown(playerId, skill->ID).Cooldown.RemainingSeconds();
        const SkillWait wait = FindWait(*skill, followsOtherSkill, cooldown, runner.Stats());
        if (wait.RemainingSeconds > 0) return wait;
        skill = DataManager::Skills.Find(skill->NextId);
    }
    return {};
}

}  // namespace

AbilityUI::State ActiveSkillUI::StateOf(const OVHeroController& runner) const {
    const HeroData* hero = DataManager::GetHero(runner.DataID);
    const SkillData* firstSkill = hero ? DataManager::Skills.Find(hero->SkillId) : nullptr;
    if (!firstSkill) return {.IsShown = false};
    State state{
        .Icon = firstSkill->IconPath, .Frame = firstSkill->IconFramePath, .Glow = firstSkill->IconGlowPath};
    if (OV::CurrentPhase() == GamePhase::Countdown) {  // runners can't use skills yet
        state.ShowsCharge = true;
        state.Charge = 0;
        return state;
    }
    if (const std::optional<SkillWait> wait = FindFirstWait(*firstSkill, runner)) {
        const float elapsedFraction = std::clamp(1 - wait->RemainingSeconds / wait->TotalSeconds, 0.f, 1.f);
        state.ShowsCharge = true;
        state.Charge = int(std::ceil(elapsedFraction * 100));
        state.CanContinueCombo = wait->CanContinueCombo;
        return state;
    }
    state.IsReady = true;
    state.CanAim = CanAim(*firstSkill);
    return state;
}

}  // namespace Orvanta
