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

struct Wait {
    float Left = 0, Total = 0;  // seconds
};

// Returns how long the player must wait for a skill. The skills of a combo only have a cooldown. Other skills
// also need a full gauge, which at the start of a race is still filling although there is no cooldown.
Wait WaitFor(const SkillData& skill, bool isFirst, float cooldown, const StatsStorage& stats) {
    if (skill.StateType == SkillStateType::Combo)
        return {cooldown, stats.GetValue(StatType::SkillComboCooldown)};
    const float cost = stats.GetValue(StatType::SkillCost),
                recovery = stats.GetValue(StatType::SkillRecovery);
    if (recovery <= 0) return {cooldown, cooldown};
    const float missing = isFirst ? cost - stats.GetValue(StatType::SkillGauge) : 0;
    return {std::max(cooldown, missing / recovery), cost / recovery};
}

}  // namespace

AbilityUI::State ActiveSkillUI::StateOf(const OVHeroController& runner) const {
    const HeroData* hero = DataManager::GetHero(runner.DataID);
    const SkillData* first = hero ? DataManager::Skills.Find(hero->SkillId) : nullptr;
    if (!first) return {.IsThere = false};
    State state{.ShowsCharge = true,
        .Icon = first->IconPath,
        .Frame = first->IconFramePath,
        .Glow = first->IconGlowPath};
    if (OV::CurrentPhase() == GamePhase::Countdown) return state;

    const std::string& player = runner.Actor()->PlayerID;
    const SkillData* skill = first;
    for (int i = 0; skill && i < SkillTrigger::MaxComboLength;
         ++i, skill = DataManager::Skills.Find(skill->NextId)) {
        const NetworkSkillData cooldown = SkillManager::GetSkillCooldown(player, skill->ID);
        const Wait wait =
            WaitFor(*skill, skill == first, cooldown.Cooldown.RemainingSeconds(), runner.Stats());
        if (wait.Left <= 0) continue;
        state.GoesOn = skill->StateType == SkillStateType::Combo && skill->NextId > 0;
        state.Charge = int(std::ceil(std::clamp(1 - wait.Left / wait.Total, 0.f, 1.f) * 100));
        return state;
    }
    state.IsReady = true;
    state.ShowsCharge = false;
    state.CanAim = CanAim(*first);
    return state;
}

}  // namespace Orvanta
