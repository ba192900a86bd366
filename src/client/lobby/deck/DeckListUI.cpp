#include "lobby/deck/DeckListUI.h"

#include <algorithm>
#include <tuple>

#include "lobby/deck/ItemUpgrade.h"
#include "tasks/Waits.h"

namespace Orvanta {

REGISTER_COMPONENT(DeckScrollListUI)
REGISTER_COMPONENT(DeckListUI)

UnequippedDeckItemProvider::UnequippedDeckItemProvider() {
    for (const auto& [id, data] : DataManager::Items)
        if (const DeckItem item = FindDeckItem(id); !item.Equipped) UnequippedItemList.push_back(item);
    std::ranges::stable_sort(UnequippedItemList, {},
        [](const DeckItem& item) { return std::tuple(!item.Owned(), item.UnlockLevel, item.ItemId); });
}

// ---------------------------------------------------------------------------------------- the scrolling list

Task<> DeckScrollListUI::ScrollToItem(int itemId) {
    const auto item = std::ranges::find(Data(), itemId, &DeckItem::ItemId);
    return item == Data().end() ? Task<>() : ScrollIntoSight(size_t(item - Data().begin()));
}

void DeckScrollListUI::OnBeginDrag(const Pointer& /*pointer*/) {
    DeckListUIEvent::Trigger(DeckListUIEvent::E::CancelFocus);
}

// ------------------------------------------------------------------------------------- the list and its text

void DeckListUI::UpdateData() const {
    _scroll->SetData(UnequippedDeckItemProvider().UnequippedItemList);
}

void DeckListUI::OnEvent(const DeckListUIEvent& event) {
    if (event.EventType != DeckListUIEvent::E::ExpandFocused) _focus.Stop();
    if (event.EventType == DeckListUIEvent::E::ScrollToFocused)
        _focus = ExpandInSight(event.ItemId);
    else
        ShowCurrentFocusedItemInfo(event.ItemId);
}

Routine DeckListUI::ExpandInSight(int itemId) {
    const Task<> scroll = _scroll->ScrollToItem(itemId);
    co_await scroll;
    DeckListUIEvent::Trigger(DeckListUIEvent::E::ExpandFocused, itemId);
}

void DeckListUI::ShowCurrentFocusedItemInfo(int itemId) const {
    const bool isHere = std::ranges::count(_scroll->Data(), itemId, &DeckItem::ItemId);
    const ItemData* item = isHere ? DataManager::Items.Find(itemId) : nullptr;
    _textFocusedItemName.Set(item ? item->Name() : "");
    _textFocusedItemDesc.Set(item ? item->Description() : "");
}

}  // namespace Orvanta
