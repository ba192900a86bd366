#include "lobby/runners/RunnerUpgradeStatUI.h"

#include <algorithm>

#include "data/heroes/HeroLevelData.h"
#include "data/localization/LocalizationManager.h"
#include "data/skills/SkillViewStatData.h"
#include "foundations/Decimal.h"
#include "lobby/runners/RunnerOffer.h"

namespace Orvanta {

REGISTER_COMPONENT(RunnerUpgradeStatUI)

static SkillViewStatItem ItemOf(std::string_view stat, float now, float next) {
    const auto row = std::ranges::find(*DataManager::SkillViewStat, stat, &SkillViewStatData::Key);
    const auto hundredths = [](float value) { return Decimal::Parse(Format("{0}", value))->Rounded(2); };
    const float gain = row->NegativeOnIncrease ? now - next : next - now;
    return {.IconPath = row->IconPath,
        .StatName = LocalizationManager::Get(row->NameKey),
        .StatValue = ToText(hundredths(now)),
        .DiffStatValue = StatViewContainer::GetComparableDiffStatValue(hundredths(next - now), gain > 0)};
}

static std::vector<SkillViewStatItem> GetRunnerStatList(int heroId) {
    const RunnerOffer runner(heroId);
    const int nextLevel = runner.IsMaxLevel ? runner.Level : runner.Level + 1;
    std::vector<SkillViewStatItem> stats =
        StatViewContainer(runner.Hero->SkillId, runner.Level, nextLevel).UIDataList;
    const HeroLevelData *now = DataManager::HeroesLevelData[heroId].Find(runner.Level),
                        *next = DataManager::HeroesLevelData[heroId].Find(nextLevel);
    if (now && next)
        stats.insert(
            stats.begin(), {ItemOf("runner_max_hp", now->MaxHp, next->MaxHp),
                               ItemOf("runner_ground_max_speed", now->GroundMaxSpeed, next->GroundMaxSpeed)});
    return stats;
}

void RunnerUpgradeStatUI::RefreshUI(int heroId, bool showRankUp) const {
    Show(GetRunnerStatList(heroId));
    if (showRankUp) ShowRankUp();
}

}  // namespace Orvanta
