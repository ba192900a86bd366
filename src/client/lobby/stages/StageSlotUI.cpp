/*
 * Shows one stage as a card and keeps the cards in agreement about which stage is selected. A
 * click doesn't change the card directly: it posts a StageFocusEvent, and each listening card
 * compares the posted id with its own. The focus is therefore worked out again both when the data
 * changes and when an event arrives.
 */
#include "lobby/stages/StageSlotUI.h"

#include "core/Text.h"

namespace Orvanta {

REGISTER_COMPONENT(StageSlotUI)
REGISTER_COMPONENT(StageSlotListUI)

void StageSlotUI::OnCreated() {
    StartListening();
    _btnFocus.Clicked().Add([this] { Post(StageFocusEvent{_docId}); });
}

void StageSlotUI::ApplyData(const StageSlotData& stage) {
    _docId = stage.DocId;
    if (const Commons::MapEntry* map = StageEntriesCache::Instance().GetStageMapEntry(_docId))
        _thumbnail->Show(*map);
    _txtStageName.Set(Format("{0:D2}", stage.StageOrder));
    // Odd numbers go to the upper row: stages 1, 3 and 5 are above, 2 and 4 below.
    const bool isInUpperRow = stage.StageOrder % 2 == 1;
    Self().SetSetting("upper", isInUpperRow);
    Self().SetSetting("difficulty", int(stage.Difficulty));
    Self().SetSetting("coins", stage.CollectCoinsCount);
    Self().SetSetting("allCoins", stage.AllCoinsCount);
    Self().SetSetting("cleared", stage.IsCleared);
    Self().SetSetting("locked", stage.IsLocked);
    Self().SetSetting("next", stage.IsNext);
    Self().SetSetting("unlocksThemes", stage.IsUnlockStage && !stage.IsCleared);
    Self().SetSetting("last", stage.IsLast);
    // The card may now stand for another stage, so the old highlight could be wrong.
    ShowFocus();
}

void StageSlotUI::OnEvent(const StageFocusEvent& focus) {
    // This has to be read before the next line overwrites the previous selection.
    const bool wasFocused = !_docId.empty() && _docId == _focusedDocId;
    _focusedDocId = focus.DocId;
    // When this stage's description is closed, the stage gets the keyboard focus again.
    const bool isDescriptionClosed = focus.DocId.empty();
    if (wasFocused && isDescriptionClosed) _btnFocus.Focus();
    ShowFocus();
}

void StageSlotUI::ShowFocus() const {
    const bool isFocused = !_docId.empty() && _docId == _focusedDocId;
    Self().SetSetting("focused", isFocused);
}

}  // namespace Orvanta
