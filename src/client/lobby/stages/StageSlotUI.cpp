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
    if (const commons::MapEntry* map = StageEntriesCache::Instance().GetStageMapEntry(_docId))
        _thumbnail->Show(*map);
    _txtStageName.Set(Format("{0:D2}", stage.StageOrder));
    Self().SetSetting("upper", stage.StageOrder % 2);
    Self().SetSetting("difficulty", int(stage.Difficulty));
    Self().SetSetting("coins", stage.CollectCoinsCount);
    Self().SetSetting("allCoins", stage.AllCoinsCount);
    Self().SetSetting("cleared", stage.IsCleared);
    Self().SetSetting("locked", stage.IsLocked);
    Self().SetSetting("next", stage.IsNext);
    Self().SetSetting("opensMore", stage.IsUnlockStage && !stage.IsCleared);
    Self().SetSetting("last", stage.IsLast);
    OnEvent(StageFocusEvent{_focusedDocId});
}

void StageSlotUI::OnEvent(const StageFocusEvent& stage) {
    const bool wasClosed = stage.DocId.empty() && !_docId.empty() && _docId == _focusedDocId;
    _focusedDocId = stage.DocId;
    // When this stage's description is closed, the stage gets the keyboard focus again.
    if (wasClosed) _btnFocus.Focus();
    Self().SetSetting("focused", !_docId.empty() && _docId == _focusedDocId);
}

}  // namespace Orvanta
