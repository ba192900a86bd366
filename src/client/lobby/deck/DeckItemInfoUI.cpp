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

void DeckItemInfoUI::SetItemAmountProgressBar(const DeckItem& item) const {
    const ItemUpgradeData* next = NextUpgrade(item);
    const bool isFull = !next || item.Count >= next->CardCost;
    _progressBar.SetActive(item.Owned());
    _progressBar.SetValue(isFull ? 1 : float(item.Count) / float(next->CardCost));
    _progressBar.SetSetting("full", isFull && next);
    _progressBar.SetSetting("highest", !next);
    _txtAmount.Set(next ? Format("{0}/{1}", item.Count, next->CardCost)
                        : LocalizationManager::Get(LocalizationKey::UI_PROGRESS_MAX));
}

}  // namespace Orvanta
