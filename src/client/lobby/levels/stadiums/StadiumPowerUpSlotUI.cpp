/*
 * Looks up the content for an id and keeps the pointer for a later press. The slot is active only
 * while the pointer isn't null, and OnClickShowDetail relies on this.
 */
#include "lobby/levels/stadiums/StadiumPowerUpSlotUI.h"

#include "data/rewards/ContentDetailData.h"
#include "lobby/deck/DeckCardInformationUI.h"
#include "lobby/deck/ItemUpgrade.h"

namespace Orvanta {

REGISTER_COMPONENT(StadiumPowerUpSlotUI)

void StadiumPowerUpSlotUI::SetContent(int contentId) {
    _fetchedData = DataManager::ContentData.Find(contentId);
    Self().SetActive(_fetchedData);
    if (_fetchedData) ShowPowerUp(contentId);
}

void StadiumPowerUpSlotUI::OnClickShowDetail() {
    DeckCardInformationUI::Open(FindDeckItem(_fetchedData->ID), /*isOpenedByDeckUI=*/false);
}

}  // namespace Orvanta
