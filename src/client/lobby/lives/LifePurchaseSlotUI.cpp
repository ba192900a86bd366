#include "lobby/lives/LifePurchaseSlotUI.h"

#include "core/Text.h"
#include "data/localization/LocalizationManager.h"
#include "data/rewards/RewardData.h"
#include "data/shop/ProductData.h"
#include "lobby/shop/PurchaseManager.h"
#include "presentation/AtlasManager.h"
#include "presentation/popups/CommonDialogUI.h"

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
    _currencyIcon.Set(AtlasManager::GetSprite(GetIconPath(product->CurrencyType)));
    _priceText.Set(Format("{0}", int(product->Price)));
    _purchaseButton.SetInteractable(PurchaseManager::IsPurchaseAvailable(*product));
}

void LifePurchaseSlotUI::OnClickPurchase() {
    const std::string id = LifeOffer::Of(_tabType).ProductId;
    const std::string name = LocalizationManager::Get(DataManager::Products[id].NameKey);
    CommonDialogUI::Open(Format(LocalizationManager::Get(LocalizationKey::SHOPUI_PURCHASE_PRODUCT), name),
        [id] { PurchaseManager::PurchaseProduct(id); });
}

}  // namespace Orvanta
