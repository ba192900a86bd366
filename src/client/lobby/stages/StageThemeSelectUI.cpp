#include "lobby/stages/StageThemeSelectUI.h"

#include <algorithm>
#include <array>

#include "data/localization/LocalizationManager.h"
#include "interfaces/PopupOnError.h"
#include "lobby/stages/StageSlotData.h"
#include "presentation/UIManager.h"
#include "presentation/popups/CommonLoadingUI.h"

namespace Orvanta {

REGISTER_COMPONENT(StageThemeSelectUI)

static void GoBack() {
    UIManager::Instance().CloseUI<StageThemeSelectUI>();
}

// Returns whether the player has collected all super coins of all themes.
static bool HasAllCoins() {
    using enum StageTheme;
    constexpr std::array themes{Prologue, Wonderland, AstraTech, FrenZ};
    return std::ranges::all_of(themes, [](StageTheme theme) {
        const StageCoins coins =
            StageCoins::Of(StageEntriesCache::Instance().GetStageMapEntriesOfTheme(theme));
        return coins.StageCount > 0 && coins.Collected >= coins.All;
    });
}

void StageThemeSelectUI::OnCreated() {
    _btnClose.Clicked().Add(&GoBack);
}

Task<> StageThemeSelectUI::OnOpen() {
    Utils::PopupOnErrorAsync(GetStages(), LocalizationManager::Get("stage_not_loaded"), &GoBack);
    return {};
}

// Loads the stages and shows them. If there are cached stages, they are shown without the loading screen.
Task<> StageThemeSelectUI::GetStages() {
    const Task<> stages = StageEntriesCache::Instance().GetStagesAsync();
    if (stages.Done()) {
        co_await stages;  // throws if the stages couldn't be loaded
    } else {
        const CommonLoadingUI::Shown waiting;
        co_await stages;
    }
    UIManager::Instance().RefreshUI<StageThemeSelectUI>();
}

void StageThemeSelectUI::Refresh() {
    for (const Ref<StageThemeButtonUI>& button : _themeBtns) button->Refresh();
    _layerAllCollectAnnounce.SetActive(HasAllCoins());
    const bool mustPlayUnlockAnimation = StageEntriesCache::Instance().PopUnlockAnimation();
    if (!mustPlayUnlockAnimation) return;
    for (const Ref<StageThemeButtonUI>& button : _themeBtns) button->PlayUnlockAnim();
}

}  // namespace Orvanta
