#include "lobby/deck/DeckSlotUI.h"
#include "tutorial/TutorialCommand.h"
#include "tutorial/ui/UIPath.h"

namespace Orvanta {

// Triggers an event for an item in the deck's list, as a click of the player would.
class DeckListUIEventCommand final : public TutorialAction {
    void Do() override {
        const bool isAboutItem = _eventType != DeckListUIEvent::E::CancelFocus;
        DeckListUIEvent::Trigger(_eventType, isAboutItem ? FindItemId() : NoItem);
    }

    static constexpr int NoItem = 0;
    int FindItemId() const {
        const Widget found = FindUIElement(UILayerType::Center, "DeckUI/" + _targetSlotPath);
        const DeckSlotUI* slot = found ? found.Object().Get<DeckSlotUI>() : nullptr;
        return slot ? slot->FetchedDeckItemId() : NoItem;
    }

    DeckListUIEvent::E _eventType{};
    std::string _targetSlotPath;
    TEMPLATE_FIELDS(_eventType, _targetSlotPath)
};
REGISTER_COMPONENT(DeckListUIEventCommand)

}  // namespace Orvanta
