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

void StageThemeSelectUI::OnCreated() {
    _btnClose.Clicked().Add(&GoBack);
}

Task<> StageThemeSelectUI::OnOpen() {
    Utils::PopupOnErrorAsync(GetStages(), LocalizationManager::Get("stage_not_loaded"), &GoBack);
    return {};
}

Task<> StageThemeSelectUI::GetStages() {
    const Task<> stages = StageEntriesCache::Instance().GetStagesAsync();
    if (!stages.Done()) {
        const CommonLoadingUI::Shown waiting;
        co_await stages;
    }
    co_await stages;
    UIManager::Instance().RefreshUI<StageThemeSelectUI>();
}

void StageThemeSelectUI::Refresh() {
    StageEntriesCache& stages = StageEntriesCache::Instance();
    for (const Ref<StageThemeButtonUI>& button : _themeBtns) button->Refresh();
    const auto hasAll = [&stages](StageTheme theme) {
        const StageCoins coins = StageCoins::Of(stages.GetStageMapEntriesOfTheme(theme));
        return coins.Stages > 0 && coins.Collected >= coins.All;
    };
    using enum StageTheme;
    constexpr std::array themes{Prologue, Wonderland, AstraTech, FrenZ};
    _layerAllCollectAnnounce.SetActive(std::ranges::all_of(themes, hasAll));
    if (stages.PopUnlockAnimation())
        for (const Ref<StageThemeButtonUI>& button : _themeBtns) button->PlayUnlockAnim();
}

}  // namespace Orvanta
