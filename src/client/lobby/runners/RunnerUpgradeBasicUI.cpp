#include "lobby/runners/RunnerUpgradeBasicUI.h"

#include "core/Text.h"
#include "data/heroes/HeroLevelData.h"
#include "data/localization/LocalizationManager.h"
#include "lobby/runners/RunnerProgress.h"
#include "presentation/AtlasManager.h"

namespace Orvanta {

REGISTER_COMPONENT(RunnerUpgradeBasicUI)

void RunnerUpgradeBasicUI::OnCreated() {
    _hpIcon.Set(AtlasManager::GetSprite("icon/stat_health"));
    _speedIcon.Set(AtlasManager::GetSprite("icon/stat_speed"));
}

void RunnerUpgradeBasicUI::RefreshUI(int heroId) {
    _heroId = heroId;
    const RunnerProgress runner(heroId);
    const HeroLevelData* level = DataManager::GetHeroLevelData(heroId, runner.Level);
    if (!runner.Hero || !level) return;
    const std::string levelText = Format(LocalizationManager::Get("runner_level"), runner.Level);
    _rankText.Set(levelText);  // a runner's rank is its level
    _stars->ShowCurrentStars(runner.IsOwned ? runner.Level : 0);
    if (runner.CanUpgrade()) _stars->BlinkNextStar(runner.Level);
    _hpText.Set(Format("{0:0}", level->MaxHp));
    _speedText.Set(Format("{0:0.0}", level->GroundMaxSpeed));
    // In spite of their names, this bar and the text on it don't show cards. They compare the player's super
    // coins with the cost of the next level, so they are only visible for runners that the player owns.
    _runnerCardProgressBar.SetActive(runner.IsOwned);
    _runnerCardProgressBar.SetValueSilently(runner.AffordableFraction);
    const std::string coinsAndCost = runner.CostText();
    _runnerCardCountText.Set(coinsAndCost);
}

}  // namespace Orvanta
