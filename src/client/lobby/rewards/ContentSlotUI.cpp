#include "lobby/rewards/ContentSlotUI.h"

#include "lobby/deck/ItemUpgrade.h"
#include "presentation/AtlasManager.h"

namespace Orvanta {

REGISTER_COMPONENT(ContentSlotUI)

void ContentSlotUI::ShowContent(int contentId, int amount) const {
    const ContentDetailData* content = DataManager::ContentData.Find(contentId);
    // If the slot has a `_deckInfoUI`, it shows an item as a card, as on the deck screen. Otherwise, it shows
    // the item's icon.
    const bool isItem = content && IsItem(content->ContentType);
    const bool isCard = isItem && _deckInfoUI;
    if (_deckInfoUI) _deckInfoUI->Self().SetActive(isCard);
    if (isCard) _deckInfoUI->ShowItemInfo(FindDeckItem(contentId));
    Self().SetSetting("isCard", isCard);
    const bool hasIcon = content && !isCard;
    _imgIcon.Set(hasIcon ? AtlasManager::GetSprite(content->IconPath) : "");
    _txtAmount.Set(content ? AmountText(amount) : "");
    _layerConvert.SetActive(false);  // OnConverted shows this layer if the reward was converted
}

void ContentSlotUI::ShowReward(const RewardSlotData& reward) const {
    // If the cards have unlocked their runner, show one runner instead of the number of cards.
    const int shownAmount = reward.HasUnlockedRunner() ? 1 : reward.Amount;
    ShowContent(reward.ContentId, shownAmount);
    if (reward.ReplacementContentId) OnConverted(reward.ReplacementContentId, reward.ReplacementAmount);
}

void ContentSlotUI::OnConverted(int contentId, int amount) const {
    const ContentDetailData* content = DataManager::ContentData.Find(contentId);
    _layerConvert.SetActive(content);
    if (!content) return;
    _imgCurrency.Set(AtlasManager::GetSprite(content->IconPath));
    _txtConverted.Set(AmountText(amount));
    Self().Play("Replace");
}

}  // namespace Orvanta
