#include "lobby/rankings/RankLeaderboardDeckSlotUI.h"

#include "data/items/ItemData.h"
#include "lobby/deck/DeckCardInformationUI.h"

namespace Orvanta {

REGISTER_COMPONENT(RankLeaderboardDeckSlotUI)

void RankLeaderboardDeckSlotUI::OnCreated() {
    _slotBtn.Clicked().Add([this] {
        const ItemData& item = DataManager::Items[_deckItem.ItemId];
        const DeckItem card{.ItemId = item.ID,
            .RarityType = item.RarityType,
            .ItemType = item.ItemType,
            .Equipped = true,
            .Level = _deckItem.Level};
        DeckCardInformationUI::Open(card, /*isOpenedByDeckUI=*/false);
    });
}

void RankLeaderboardDeckSlotUI::Refresh(const DeckItemNetworkStruct& deckItem) {
    _deckItem = deckItem;
    const bool isEmpty = deckItem.ItemId == 0;
    Self().SetActive(!isEmpty);
    _powerUpSlotUI->ShowPowerUp(deckItem);
}

}  // namespace Orvanta
