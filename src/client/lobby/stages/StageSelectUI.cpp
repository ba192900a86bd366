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
    Post(StageFocusEvent{});
}

void StageSelectUI::OnEvent(const StageFocusEvent& stage) {
    _isStageFocused = !stage.DocId.empty();
    const auto focused = std::ranges::find(_scroll->Data(), stage.DocId, &StageSlotData::DocId);
    if (focused != _scroll->Data().end()) _scroll->ScrollTo(size_t(focused - _scroll->Data().begin()));
}

// The back key first closes the description of the selected stage.
bool StageSelectUI::HandleBackKey() {
    const bool wasFocused = _isStageFocused;
    if (wasFocused) Post(StageFocusEvent{});
    return wasFocused;
}

// Scrolls to the stage that the player ran last. If this theme doesn't have it, scrolls to the next stage to
// clear, or else to the first one with coins left.
void StageSelectUI::MoveToCurrentSlot() {
    const std::vector<StageSlotData>& stages = _scroll->Data();
    const std::string last = LastPlayedModeUILoader::Instance().GetLastPlayedMap(MatchType::Stage);
    auto current = std::ranges::find(stages, last, &StageSlotData::DocId);
    if (current == stages.end()) current = std::ranges::find(stages, true, &StageSlotData::IsNext);
    if (current == stages.end())
        current = std::ranges::find_if(
            stages, [](const auto& stage) { return stage.CollectCoinsCount < stage.AllCoinsCount; });
    if (current != stages.end()) _scroll->ScrollTo(size_t(current - stages.begin()));
}

}  // namespace Orvanta
