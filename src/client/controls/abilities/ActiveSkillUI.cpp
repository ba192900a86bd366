#include <cmath>

#include "controls/abilities/AbilityUI.h"
#include "data/heroes/HeroData.h"
#include "data/skills/SkillData.h"
#include "ports/Sounds.h"
#include "simulation/OV.h"
#include "simulation/actor/OVObject.h"
#include "simulation/hero/OVHeroController.h"
#include "simulation/skills/SkillManager.h"
#include "simulation/stats/StatsStorage.h"

namespace Orvanta {

// The hero's skill. Some are a chain, and wait for the one that cools down.
class ActiveSkillUI final : public AbilityUI {
    State StateOf(const OVHeroController& runner) const override;
    void OnReady() const override { Sounds->Play(20007, SameClipPlayType::StopAndPlay); }
};
REGISTER_COMPONENT(ActiveSkillUI)

namespace {

// While a chain may be gone on with, its time runs out; else the gauge fills up.
int ChargeOf(const SkillData& skill, float remaining, const StatsStorage& stats) {
    const float total = skill.StateType == SkillStateType::Combo
                            ? stats.GetValue(StatType::SkillComboCooldown)
                            : stats.GetValue(StatType::SkillCost) / stats.GetValue(StatType::SkillRecovery);
    return total > 0 ? int(std::ceil(std::clamp((total - remaining) / total, 0.f, 1.f) * 100)) : 0;
}

}  // namespace

AbilityUI::State ActiveSkillUI::StateOf(const OVHeroController& runner) const {
    const HeroData* hero = DataManager::GetHero(runner.DataID);
    const SkillData* first = hero ? DataManager::Skills.Find(hero->SkillId) : nullptr;
    if (!first) return {.IsThere = false};
    State state{.ShowsCharge = true, .Icon = first->IconPath};
    if (OV::CurrentPhase() == GamePhase::Countdown) return state;

    const std::string& player = runner.Actor()->PlayerID;
    const SkillData* skill = first;
    for (int i = 0; skill && i < SkillTrigger::Most; ++i, skill = DataManager::Skills.Find(skill->NextId)) {
        const NetworkSkillData cooldown = SkillManager::GetSkillCooldown(player, skill->ID);
        if (cooldown.IsReady()) continue;
        state.Charge = ChargeOf(*skill, cooldown.Cooldown.RemainingSeconds(), runner.Stats());
        return state;
    }
    state.IsReady = true;
    state.ShowsCharge = false;
    return state;
}

}  // namespace Orvanta
