#pragma once

#include "events/EventBus.h"
#include "lobby/stages/StageSlotData.h"
#include "lobby/world/cards/MapThumbnailUI.h"
#include "presentation/lists/OVScrollListUIBase.h"

namespace Orvanta {

// The player wants to know more of a stage, or of none.
struct StageFocusEvent {
    std::string DocId;
};

// A stage on the way through its theme. They stand up and down by turns, with a line to the next one.
class StageSlotUI final : public View, Listener<StageFocusEvent> {
public:
    using Record = StageSlotData;
    void ApplyData(const StageSlotData& stage);

private:
    void OnCreated() override;
    void OnEvent(const StageFocusEvent& stage) override;

    std::string _docId, _focusedDocId;

    Text _txtStageName;
    Button _btnFocus;
    Ref<MapThumbnailUI> _thumbnail;
    BIND(_txtStageName, _btnFocus, _thumbnail)
};

class StageSlotListUI final : public OVScrollListUI<StageSlotUI> {};

}  // namespace Orvanta
