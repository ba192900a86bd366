#pragma once

#include "events/EventBus.h"
#include "lobby/stages/StageSlotData.h"
#include "lobby/world/cards/MapThumbnailUI.h"
#include "presentation/lists/OVScrollListUIBase.h"

namespace Orvanta {

// Posted when the player selects a stage. An empty `DocId` closes the description.
struct StageFocusEvent {
    std::string DocId;
};

// The card of a stage. The cards of a theme alternate between an upper and a lower row, and a dotted line
// leads from each card to the next.
class StageSlotUI final : public View, Listener<StageFocusEvent> {
public:
    using Record = StageSlotData;
    void ApplyData(const StageSlotData& stage);

private:
    void OnCreated() override;
    void OnEvent(const StageFocusEvent& focus) override;
    void ShowFocus() const;

    std::string _docId;         // the id of this stage
    std::string _focusedDocId;  // the id of the selected stage; empty if none is selected

    Text _txtStageName;
    Button _btnFocus;
    Ref<MapThumbnailUI> _thumbnail;
    BIND(_txtStageName, _btnFocus, _thumbnail)
};

class StageSlotListUI final : public OVScrollListUI<StageSlotUI> {};

}  // namespace Orvanta
