#include "lobby/runners/RunnerUpgradeDescriptionUI.h"

#include "core/Text.h"
#include "data/localization/LocalizationManager.h"

namespace Orvanta {

REGISTER_COMPONENT(RunnerUpgradeDescriptionUI)
REGISTER_COMPONENT(RunnerLevelsUI)

// Describes what the level adds: the upgrade of the skill, or only health if the level doesn't upgrade the
// skill.
static std::string DescriptionOf(const HeroLevelData& level) {
    if (!level.SkillUpgradeDescriptionKey.empty())
        return LocalizationManager::Get(level.SkillUpgradeDescriptionKey);
    const int heroId = level.ID;  // the levels of a runner have the runner's id
    const HeroLevelData* previousLevel = DataManager::HeroesLevelData[heroId].Find(level.Level - 1);
    if (!previousLevel) return LocalizationManager::Get("runner_level_first");
    const int addedHealth = int(level.MaxHp - previousLevel->MaxHp);
    return Format(LocalizationManager::Get("runner_level_health"), addedHealth);
}

void RunnerUpgradeDescriptionUI::SetDescription(const HeroLevelData& row, int reachedLevel) const {
    _layerSkillStar.SetActive(row.SkillUpgradeStar);
    _layerLocked.SetActive(reachedLevel < row.Level);
    _txtRunnerLevel.Set(Format("{0}", row.Level));
    _txtDescription.Set(DescriptionOf(row));
    const bool isNextLevel = row.Level == reachedLevel + 1;
    Self().SetSetting("next", isNextLevel);
}

}  // namespace Orvanta
