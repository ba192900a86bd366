/*
 * Lists a runner's stats with their changes at the next level. Health and speed are compared here
 * from two rows of the level table, while StatViewContainer supplies the skill's values for the
 * same two levels. The combined list goes to Show, health and speed first.
 */
#include "lobby/runners/RunnerUpgradeStatUI.h"

#include <algorithm>

#include "data/heroes/HeroLevelData.h"
#include "data/localization/LocalizationManager.h"
#include "data/skills/SkillViewStatData.h"
#include "foundations/Decimal.h"
#include "lobby/runners/RunnerProgress.h"

namespace Orvanta {

REGISTER_COMPONENT(RunnerUpgradeStatUI)

static Decimal RoundToHundredths(float value) {
    // Rounds the number as it is written in decimal text, instead of its binary value.
    return Decimal::Parse(Format("{0}", value))->Rounded(2);
}

// Returns the stat's current value and its change at the next level, as texts. `key` is the stat's key in the
// table SkillViewStat.
static SkillViewStatItem CompareStat(std::string_view key, float currentValue, float nextValue) {
    const auto row = std::ranges::find(*DataManager::SkillViewStat, key, &SkillViewStatData::Key);
    const float change = nextValue - currentValue;
    // For some stats a lower value is better. If such a stat goes from 5 to 4, the change of -1 is
    // an improvement. No change is never one.
    const bool isImprovement = row->NegativeOnIncrease ? change < 0 : change > 0;
    return {.IconPath = row->IconPath,
        .StatName = LocalizationManager::Get(row->NameKey),
        .StatValue = ToText(RoundToHundredths(currentValue)),
        .DiffStatValue =
            StatViewContainer::GetComparableDiffStatValue(RoundToHundredths(change), isImprovement)};
}

// Returns the runner's health and speed, followed by the values of the skill.
static std::vector<SkillViewStatItem> GetRunnerStatList(int heroId) {
    const RunnerProgress runner(heroId);
    if (!runner.Hero) return {};
    // At the highest level, the runner is compared with itself, so health and speed show a change
    // of 0.
    const int nextLevel = runner.IsMaxLevel ? runner.Level : runner.Level + 1;
    const std::vector<SkillViewStatItem> skillStats =
        StatViewContainer(runner.Hero->SkillId, runner.Level, nextLevel).UIDataList;
    const HeroLevelData* current = DataManager::HeroesLevelData[heroId].Find(runner.Level);
    const HeroLevelData* next = DataManager::HeroesLevelData[heroId].Find(nextLevel);
    // Without both level rows there is nothing to compare, but the skill's values can still be
    // shown.
    if (!current || !next) return skillStats;
    const SkillViewStatItem health = CompareStat("runner_max_hp", current->MaxHp, next->MaxHp);
    const SkillViewStatItem speed =
        CompareStat("runner_ground_max_speed", current->GroundMaxSpeed, next->GroundMaxSpeed);
    std::vector<SkillViewStatItem> stats{health, speed};
    stats.insert(stats.end(), skillStats.begin(), skillStats.end());
    return stats;
}

void RunnerUpgradeStatUI::RefreshUI(int heroId, bool showRankUp) const {
    Show(GetRunnerStatList(heroId));
    if (showRankUp) PlayUpgradeAnimation();
}

}  // namespace Orvanta
