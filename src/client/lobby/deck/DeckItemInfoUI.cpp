/*
 * Fills the front of a card from two sources: the items' table gives icon, type and rarity, and
 * the player's DeckItem gives level and card count. ShowItemInfo sets each widget again, so
 * nothing remains of an item shown before. It also decides whether the progress bar is visible, so
 * HideCardCount has an effect only if it is called afterwards.
 */
#include "lobby/deck/DeckItemInfoUI.h"

#include "core/Text.h"
#include "data/localization/LocalizationManager.h"
#include "foundations/DebugPrint.h"
#include "lobby/deck/ItemUpgrade.h"
#include "presentation/AtlasManager.h"
#include "presentation/items/RarityLook.h"

namespace Orvanta {

REGISTER_COMPONENT(DeckItemInfoUI)

std::string WhyLocked(const DeckItem& item) {
    // The level comes first: an item that is neither unlocked nor owned gets the text with
    // UnlockLevel.
    if (!item.Unlocked())
        return Format(LocalizationManager::Get(LocalizationKey::DECKUI_SLOT_LOCKED), item.UnlockLevel);
    return item.Owned() ? "" : LocalizationManager::Get(LocalizationKey::DECKUI_SLOT_NOT_OWNED);
}

void DeckItemInfoUI::ShowItemInfo(const DeckItem& item) const {
    const ItemData* data = DataManager::Items.Find(item.ItemId);
    if (!data) return DebugPrint::LogError("DeckItemInfoUI", "Item {0} is not exist", item.ItemId);
    _imgIcon.Set(AtlasManager::GetSprite(data->IconPath));
    _imgBg.Set(GetRarityBackgroundPath(data->RarityType));
    _imgTypeIcon.Set(AtlasManager::GetSprite(Lower(Format("deck_type_{0}", data->ItemType))));
    const Color rarity = GetRarityColor(data->RarityType);
    _imgTopBarFrame.SetColor(rarity);
    _imgGradeFrame.SetColor(rarity);
    _txtLevel.SetActive(item.Owned() && item.Unlocked());
    _txtLevel.Set(Format("{0}", item.Level));
    SetItemAmountProgressBar(item);
}

// Shows how many of the cards for the next level the player has. At the highest level, the bar is full.
void DeckItemInfoUI::SetItemAmountProgressBar(const DeckItem& item) const {
    const ItemUpgradeData* upgrade = NextUpgrade(item);
    const bool hasEnoughCards = upgrade && item.Count >= upgrade->CardCost;
    _progressBar.SetActive(item.Owned());
    _progressBar.SetSetting("hasEnoughCards", hasEnoughCards);
    _progressBar.SetSetting("isHighestLevel", !upgrade);
    if (!upgrade) {
        _progressBar.SetValue(1);
        _txtAmount.Set(LocalizationManager::Get(LocalizationKey::UI_PROGRESS_MAX));
        return;
    }
    // With 3 of 10 cards, the bar is at 0.3. With 12 of 10, it stays at 1 while the text says
    // "12/10". A cost of 0 counts as enough cards, so it isn't used as a divisor.
    _progressBar.SetValue(hasEnoughCards ? 1 : float(item.Count) / float(upgrade->CardCost));
    _txtAmount.Set(Format("{0}/{1}", item.Count, upgrade->CardCost));
}

}  // namespace Orvanta
