#include "lobby/stages/StageThemeButtonUI.h"

#include "core/Text.h"
#include "data/constants/GameConfigData.h"
#include "data/localization/LocalizationManager.h"
#include "hosted/Analytics.h"
#include "lobby/stages/StageSelectUI.h"

namespace Orvanta {

REGISTER_COMPONENT(StageThemeButtonUI)

void StageThemeButtonUI::OnCreated() {
    _button.Clicked().Add(*this, &StageThemeButtonUI::OnClickStageTheme);
}

// Returns a text with the stage that the player must clear to unlock the theme.
static std::string UnlockConditionText() {
    return Format(
        LocalizationManager::Get("stage_opens_after"), DataManager::GameConfig->UnlockContentTargetStage);
}

// Shows the theme's name and super coins, or why the player can't open the theme: it is locked, or its stages
// aren't loaded.
void StageThemeButtonUI::Refresh() {
    const StageEntriesCache& stages = StageEntriesCache::Instance();
    const StageCoins coins = StageCoins::Of(stages.GetStageMapEntriesOfTheme(_targetTheme));
    const bool isUnlocked = stages.IsPlayableTheme(_targetTheme);
    const bool hasStages = coins.StageCount > 0;
    const bool canBeOpened = isUnlocked && hasStages;
    Self().SetSetting("theme", int(_targetTheme));
    _txtName.Set(GetStageCategoryLocalizedString(_targetTheme));
    _button.SetInteractable(canBeOpened);
    _layerLocked.SetActive(!canBeOpened);
    // The text on _layerLocked. "lobby_later" is for an unlocked theme whose stages aren't loaded.
    _txtLocked.Set(isUnlocked ? LocalizationManager::Get("lobby_later") : UnlockConditionText());
    _layerCoins.SetActive(canBeOpened);
    _txtCoinCount.Set(Format("{0}/{1}", coins.Collected, coins.All));
}

void StageThemeButtonUI::OnClickStageTheme() {
    Analytics::LogEvent(Format("ov_stage_{0}_selected", _targetTheme));
    StageSelectUI::Open(_targetTheme);
}

}  // namespace Orvanta
