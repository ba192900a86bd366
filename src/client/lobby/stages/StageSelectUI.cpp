#include "lobby/stages/StageSelectUI.h"

#include <algorithm>

#include "core/Text.h"
#include "events/EventBus.h"
#include "lobby/modes/LastPlayedModeUILoader.h"
#include "presentation/UIManager.h"

namespace Orvanta {

REGISTER_COMPONENT(StageSelectUI)

void StageSelectUI::Open(StageTheme theme) {
    UIManager& screens = UIManager::Instance();
    if (StageSelectUI* stages = screens.GetUI<StageSelectUI>()) stages->_selectedTheme = theme;
    screens.OpenUI<StageSelectUI>();
}

void StageSelectUI::OnCreated() {
    _btnClose.Clicked().Add([] { UIManager::Instance().CloseUI<StageSelectUI>(); });
}

void StageSelectUI::OnEnabled() {
    StartListening();
    Refresh();
}

void StageSelectUI::Refresh() {
    const StageCoins coins =
        StageCoins::Of(StageEntriesCache::Instance().GetStageMapEntriesOfTheme(_selectedTheme));
    Self().SetSetting("theme", int(_selectedTheme));
    _txtCategoryHeader.Set(GetStageCategoryLocalizedString(_selectedTheme));
    _txtSuperCoins.Set(Format("{0}/{1}", coins.Collected, coins.All));
    _scroll->SetData(StageSlotData::Of(_selectedTheme));
    MoveToCurrentSlot();
    Post(StageFocusEvent{});  // closes the description
}

void StageSelectUI::OnEvent(const StageFocusEvent& focus) {
    _isStageFocused = !focus.DocId.empty();
    const std::vector<StageSlotData>& stages = _scroll->Data();
    const auto focusedStage = std::ranges::find(stages, focus.DocId, &StageSlotData::DocId);
    if (focusedStage != stages.end()) _scroll->ScrollTo(size_t(focusedStage - stages.begin()));
}

// If the description of a stage is open, the back key closes only the description, not this screen.
bool StageSelectUI::HandleBackKey() {
    if (!_isStageFocused) return false;
    Post(StageFocusEvent{});
    return true;
}

// Scrolls to the stage that the player ran last. If that stage isn't in this theme, scrolls to the next stage
// to clear. If all stages are cleared, scrolls to the first one in which the player hasn't collected all
// super coins.
void StageSelectUI::MoveToCurrentSlot() {
    const std::vector<StageSlotData>& stages = _scroll->Data();
    const std::string lastPlayedId = LastPlayedModeUILoader::Instance().GetLastPlayedMap(MatchType::Stage);
    const auto hasCoinsLeft = [](const StageSlotData& stage) {
        return stage.CollectCoinsCount < stage.AllCoinsCount;
    };
    auto current = std::ranges::find(stages, lastPlayedId, &StageSlotData::DocId);
    if (current == stages.end()) current = std::ranges::find(stages, true, &StageSlotData::IsNext);
    if (current == stages.end()) current = std::ranges::find_if(stages, hasCoinsLeft);
    if (current != stages.end()) _scroll->ScrollTo(size_t(current - stages.begin()));
}

}  // namespace Orvanta
