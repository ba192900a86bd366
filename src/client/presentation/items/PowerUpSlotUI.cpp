/*
 * Fills the slot's icon, background and frame from an item's data, or blanks all three.
 */
#include "presentation/items/PowerUpSlotUI.h"

#include "data/items/ItemData.h"
#include "presentation/AtlasManager.h"
#include "presentation/items/RarityLook.h"

namespace Orvanta {

REGISTER_COMPONENT(PowerUpSlotUI)

void PowerUpSlotUI::ShowPowerUp(int itemId) const {
    const ItemData* item = DataManager::Items.Find(itemId);
    // With an unknown id, the slot keeps showing its previous item, unless Reset is called first.
    if (!item) return;
    _imageIcon.Set(AtlasManager::GetSprite(item->IconPath));
    _imageBg.Set(GetRarityBackgroundPath(item->RarityType));
    _imgGradeFrame.SetColor(GetRarityColor(item->RarityType));
}

void PowerUpSlotUI::Reset() const {
    _imageIcon.Set("");
    _imageBg.Set("");
    _imgGradeFrame.SetColor({0, 0, 0, 1});
}

}  // namespace Orvanta
