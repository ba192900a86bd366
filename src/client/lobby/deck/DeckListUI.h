#pragma once

#include "lobby/deck/DeckSlotUI.h"
#include "presentation/lists/OVScrollListUIBase.h"
#include "screens/Pointer.h"
#include "tasks/Routine.h"

namespace Orvanta {

// Provides all items that aren't equipped. Those that the player owns come first.
struct UnequippedDeckItemProvider {
    std::vector<DeckItem> UnequippedItemList;

    UnequippedDeckItemProvider();
};

class DeckScrollListUI final : public OVScrollListUI<DeckSlotUI>, public HandlesDrag {
public:
    // Scrolls until the item and its menu are visible. The task is done when the list has stopped.
    Task<> ScrollToItem(int itemId);

private:
    void OnBeginDrag(const Pointer& pointer) override;
    void OnDrag(const Pointer& /*pointer*/) override {}
};

// Shows the items that aren't equipped, and the name and description of the focused item.
class DeckListUI final : public View, Listener<DeckListUIEvent> {
public:
    void UpdateData() const;

private:
    void OnCreated() override { StartListening(); }
    void OnEvent(const DeckListUIEvent& event) override;
    void ShowCurrentFocusedItemInfo(int itemId) const;
    Routine ScrollAndExpand(int itemId);

    Ref<DeckScrollListUI> _scroll;
    Text _textFocusedItemName, _textFocusedItemDesc;
    BIND(_scroll, _textFocusedItemName, _textFocusedItemDesc)

    Routine _scrollAndExpand;
};

}  // namespace Orvanta
