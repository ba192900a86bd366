#include "lobby/lives/LifePurchaseSlotUI.h"

#include "account/FrontendServiceClient.h"
#include "account/UserDataManager.h"
#include "calls/Shop.h"
#include "core/Text.h"
#include "data/localization/LocalizationManager.h"
#include "data/rewards/RewardData.h"
#include "data/shop/ProductData.h"
#include "foundations/Utils.h"
#include "presentation/AtlasManager.h"
#include "presentation/popups/CommonDialogUI.h"
#include "presentation/popups/CommonLoadingUI.h"
#include "tasks/Waits.h"

namespace Orvanta {

REGISTER_COMPONENT(LifePurchaseSlotUI)

static Task<> Purchase(std::string productId) {
    Frontend::PurchaseRequest request;
    request.set_productid(productId);
    CommonLoadingUI::Open();
    const auto asked = FrontendServiceClient::Instance().Call(Calls::Shop::Purchase, request);
    const Task<bool> purchase =
        Utils::PopupOnErrorAsync(All(asked), LocalizationManager::Get("lives_not_bought"));
    co_await purchase;
    CommonLoadingUI::Close();
}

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
    _purchaseButton.SetInteractable(UserDataManager::Instance().UserData.Gem >= int(product->Price));
}

void LifePurchaseSlotUI::OnClickPurchase() {
    const std::string id = LifeOffer::Of(_tabType).ProductId;
    const std::string name = LocalizationManager::Get(DataManager::Products[id].NameKey);
    CommonDialogUI::Open(Format(LocalizationManager::Get(LocalizationKey::SHOPUI_PURCHASE_PRODUCT), name),
        [id] { Purchase(id); });
}

}  // namespace Orvanta
