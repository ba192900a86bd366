#include "lobby/rankings/RankLeaderboardDeckSlotUI.h"

#include "data/items/ItemData.h"
#include "lobby/deck/DeckCardInformationUI.h"

namespace Orvanta {

REGISTER_COMPONENT(RankLeaderboardDeckSlotUI)

// Adds what the table of items says about the item.
static DeckItem WithItemData(const DeckItemNetworkStruct& received) {
    const ItemData& item = DataManager::Items[received.ItemId];
    return {.ItemId = item.ID,
        .RarityType = item.RarityType,
        .ItemType = item.ItemType,
        .Equipped = true,  // the ranking only shows equipped items
        .Level = received.Level};
}

void RankLeaderboardDeckSlotUI::OnCreated() {
    _slotBtn.Clicked().Add(
        [this] { DeckCardInformationUI::Open(WithItemData(_deckItem), /*isOpenedByDeckUI=*/false); });
}

void RankLeaderboardDeckSlotUI::Refresh(const DeckItemNetworkStruct& deckItem) {
    _deckItem = deckItem;
    const bool isEmpty = deckItem.ItemId == 0;
    Self().SetActive(!isEmpty);
    _powerUpSlotUI->ShowPowerUp(deckItem);
}

}  // namespace Orvanta
