/*
 * Lists the items that aren't equipped and follows the focus that DeckListUIEvent reports.
 * ScrollToFocused starts a routine that scrolls to the item and then triggers ExpandFocused, which
 * returns to OnEvent and shows the item's texts. UpdateData builds the whole list anew, so it must
 * run again after the equipped items have changed.
 */
#include "lobby/deck/DeckListUI.h"

#include <algorithm>
#include <tuple>

#include "lobby/deck/ItemUpgrade.h"
#include "tasks/Waits.h"

namespace Orvanta {

REGISTER_COMPONENT(DeckScrollListUI)
REGISTER_COMPONENT(DeckListUI)

UnequippedDeckItemProvider::UnequippedDeckItemProvider() {
    for (const auto& [itemId, data] : DataManager::Items) {
        // The loop goes through the items' table, not the account, so items that the player
        // doesn't own are listed too.
        const DeckItem item = FindDeckItem(itemId);
        if (!item.Equipped) UnequippedItemList.push_back(item);
    }
    const auto sortKey = [](const DeckItem& item) {
        const bool isMissing = !item.Owned();  // false comes before true
        return std::tuple(isMissing, item.UnlockLevel, item.ItemId);
    };
    // An owned item with unlock level 5 comes before a missing one with level 1. Equal levels are
    // ordered by id.
    std::ranges::stable_sort(UnequippedItemList, {}, sortKey);
}

// ---------------------------------------------------------------------------------------- the scrolling list

Task<> DeckScrollListUI::ScrollToItem(int itemId) {
    const auto item = std::ranges::find(Data(), itemId, &DeckItem::ItemId);
    // An item that isn't in this list, such as an equipped one, causes no scrolling.
    if (item == Data().end()) return {};
    const auto itemIndex = size_t(std::distance(Data().begin(), item));
    return ScrollIntoSight(itemIndex);
}

// The player's drag takes over from ScrollAndExpand, which OnEvent stops on CancelFocus.
void DeckScrollListUI::OnBeginDrag(const Pointer& /*pointer*/) {
    DeckListUIEvent::Trigger(DeckListUIEvent::E::CancelFocus);
}

// ------------------------------------------------------------------------------------- the list and its text

void DeckListUI::UpdateData() const {
    _scroll->SetData(UnequippedDeckItemProvider().UnequippedItemList);
}

void DeckListUI::OnEvent(const DeckListUIEvent& event) {
    // Each event stops the scrolling to an item, except ExpandFocused, which ScrollAndExpand itself triggers.
    if (event.EventType != DeckListUIEvent::E::ExpandFocused) _scrollAndExpand.Stop();
    if (event.EventType == DeckListUIEvent::E::ScrollToFocused)
        _scrollAndExpand = ScrollAndExpand(event.ItemId);
    else
        ShowCurrentFocusedItemInfo(event.ItemId);
}

Routine DeckListUI::ScrollAndExpand(int itemId) {
    const Task<> scroll = _scroll->ScrollToItem(itemId);
    co_await scroll;
    // Not reached if another event stops the routine while it scrolls, so a cancelled focus
    // doesn't open later.
    DeckListUIEvent::Trigger(DeckListUIEvent::E::ExpandFocused, itemId);
}

// Shows the name and description of the focused item. For equipped items, DeckEquippedListUI does that.
void DeckListUI::ShowCurrentFocusedItemInfo(int itemId) const {
    const bool isInThisList = std::ranges::count(_scroll->Data(), itemId, &DeckItem::ItemId) > 0;
    const ItemData* item = isInThisList ? DataManager::Items.Find(itemId) : nullptr;
    _textFocusedItemName.Set(item ? item->Name() : "");
    _textFocusedItemDesc.Set(item ? item->Description() : "");
}

}  // namespace Orvanta
