#include "lobby/runners/RunnerUpgradeDescriptionUI.h"

#include "core/Text.h"
#include "data/localization/LocalizationManager.h"

namespace Orvanta {

REGISTER_COMPONENT(RunnerUpgradeDescriptionUI)
REGISTER_COMPONENT(RunnerLevelsUI)

// Describes what the level adds. If the table has no description for the level, it adds health.
static std::string DescriptionOf(const HeroLevelData& row) {
    if (!row.SkillUpgradeDescriptionKey.empty())
        return LocalizationManager::Get(row.SkillUpgradeDescriptionKey);
    const HeroLevelData* previous = DataManager::HeroesLevelData[row.ID].Find(row.Level - 1);
    return previous
               ? Format(LocalizationManager::Get("runner_level_health"), int(row.MaxHp - previous->MaxHp))
               : LocalizationManager::Get("runner_level_first");
}

void RunnerUpgradeDescriptionUI::SetDescription(const HeroLevelData& row, int currentLevel) const {
    _layerSkillStar.SetActive(row.SkillUpgradeStar);
    _layerLocked.SetActive(currentLevel < row.Level);
    _txtRunnerLevel.Set(Format("{0}", row.Level));
    _txtDescription.Set(DescriptionOf(row));
    const bool isNextLevel = row.Level == currentLevel + 1;
    Self().SetSetting("next", isNextLevel);
}

}  // namespace Orvanta
