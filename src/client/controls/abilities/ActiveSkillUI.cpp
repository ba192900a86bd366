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

// Shows the hero's skill, which can be a combo of several skills, and how long the player must wait for it.
// If a combo has begun, shows how much time is left to continue it.
class ActiveSkillUI final : public AbilityUI {
    State StateOf(const OVHeroController& runner) const override;
    void OnReady() const override { Sounds->Play(SoundName::SkillReady, SameClipPlayType::StopAndPlay); }
};
REGISTER_COMPONENT(ActiveSkillUI)

namespace {

// The time that ActiveSkillUI shows.
struct SkillTime {
    float RemainingSeconds, TotalSeconds;
    // If true, the player has begun a combo, and can use its next skill until the time is up. If false, the
    // player can't use the skill until the time is up.
    bool CanContinueCombo = false;
};

// Returns how much time is left to continue the combo after the use of `skill`.
SkillTime TimeToContinueCombo(const SkillData& skill, float cooldown, const StatsStorage& stats) {
    return {.RemainingSeconds = cooldown,
        .TotalSeconds = stats.GetValue(StatType::SkillComboCooldown),
        .CanContinueCombo = skill.NextId > 0};
}

// Returns how long the player must wait for a skill that costs something from the skill gauge. Usually, this
// is the cooldown, which lasts until the gauge has refilled. But at the start of a race, there is no
// cooldown, although the gauge may be too low.
SkillTime TimeUntilUsable(float cooldown, bool mustWaitForGauge, const StatsStorage& stats) {
    const float cost = stats.GetValue(StatType::SkillCost);
    const float recoveryPerSecond = stats.GetValue(StatType::SkillRecovery);
    if (recoveryPerSecond <= 0) return {cooldown, cooldown};
    const float missingGauge = mustWaitForGauge ? cost - stats.GetValue(StatType::SkillGauge) : 0;
    const float secondsUntilGaugeSuffices = missingGauge / recoveryPerSecond;
    return {.RemainingSeconds = std::max(cooldown, secondsUntilGaugeSuffices),
        .TotalSeconds = cost / recoveryPerSecond};
}

// Returns the time to show. Empty if the player can use the skill or begin the combo now. In a combo, only
// one skill cools down at a time, so this function looks for that one.
std::optional<SkillTime> FindSkillTime(const SkillData& firstSkill, const OVHeroController& runner) {
    const std::string& playerId = runner.Actor()->PlayerID;
    const StatsStorage& stats = runner.Stats();
    const SkillData* skill = &firstSkill;
    for (int i = 0; skill && i < SkillTrigger::MaxComboLength; ++i) {
        const float cooldown =
            SkillManager::GetSkillCooldown(playerId, skill->ID).Cooldown.RemainingSeconds();
        SkillTime time{};
        if (skill->StateType == SkillStateType::Combo) {
            time = TimeToContinueCombo(*skill, cooldown, stats);
        } else {
            // A combo can begin with a low gauge, because only its last skill costs something.
            const bool isSingleSkill = skill == &firstSkill;
            time = TimeUntilUsable(cooldown, /*mustWaitForGauge=*/isSingleSkill, stats);
        }
        if (time.RemainingSeconds > 0) return time;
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
    if (const std::optional<SkillTime> time = FindSkillTime(*firstSkill, runner)) {
        const float elapsedFraction = std::clamp(1 - time->RemainingSeconds / time->TotalSeconds, 0.f, 1.f);
        state.ShowsCharge = true;
        state.Charge = int(std::ceil(elapsedFraction * 100));
        state.CanContinueCombo = time->CanContinueCombo;
        return state;
    }
    state.IsReady = true;
    state.CanAim = CanAim(*firstSkill);
    return state;
}

}  // namespace Orvanta
