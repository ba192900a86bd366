/*
 * Shows the product that LifeOffer names for the current kind of life, and hands a press to the
 * shop. The button is enabled only after Refresh has found the product, so OnClickPurchase looks
 * it up again without a check.
 */
#include "lobby/lives/LifePurchaseSlotUI.h"

#include "data/rewards/RewardData.h"
#include "data/shop/ProductData.h"
#include "lobby/shop/ShopUI.h"

namespace Orvanta {

REGISTER_COMPONENT(LifePurchaseSlotUI)

void LifePurchaseSlotUI::OnCreated() {
    _purchaseButton.Clicked().Add(*this, &LifePurchaseSlotUI::OnClickPurchase);
}

void LifePurchaseSlotUI::Refresh(LifePurchaseType tab) {
    _tabType = tab;
    const ProductData* product = DataManager::Products.Find(LifeOffer::Of(tab).ProductId);
    if (!product) return _purchaseButton.SetInteractable(false);
    const RewardData& reward = DataManager::RewardData[product->RewardIds.front()];
    _reward->ShowContent(reward.ContentId, reward.Amount);
    _currencyIcon.Set(ShopUI::GetCurrencySprite(product->CurrencyType));
    _priceText.Set(ShopUI::GetPriceText(*product));
    // An earlier Refresh that found no product may have disabled the button.
    _purchaseButton.SetInteractable(true);
}

void LifePurchaseSlotUI::OnClickPurchase() {
    ShopUI::OnClickSlot(DataManager::Products[LifeOffer::Of(_tabType).ProductId]);
}

}  // namespace Orvanta
