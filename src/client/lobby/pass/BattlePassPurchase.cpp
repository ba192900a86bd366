#include "lobby/pass/BattlePassPurchase.h"

#include "account/UserDataManager.h"
#include "core/Text.h"
#include "data/localization/LocalizationManager.h"
#include "data/localization/TimeUtils.h"
#include "interfaces/Screens.h"
#include "lobby/shop/PurchaseManager.h"
#include "lobby/shop/ShopUI.h"
#include "presentation/popups/CommonDialogUI.h"

namespace Orvanta {

void BattlePassPurchase::AskToConfirm(const std::string& productId) {
    const ProductData* product = DataManager::Products.Find(productId);
    if (!product)
        return Screens->Announce(LocalizationManager::Get(LocalizationKey::ERROR_MSG_FAILED_TO_GET_CATALOG));
    const bool canAfford = ShopUI::IsPurchaseAvailable(*product);
    if (!canAfford) return ShopUI::OpenChargePopup(*product);  // says that the player can't pay
    const DateTime seasonEnd = UserDataManager::Instance().UserData.BattlePass.SeasonEndDate;
    const double secondsLeft = Time().SecondsUntil(seasonEnd);
    // The description of these products is a question with the price and the time until the season ends: "Get
    // VIP for {0} gems? It opens ... until the season ends in {1}."
    const std::string questionFormat = LocalizationManager::Get(product->DescKey);
    const std::string question =
        Format(questionFormat, ShopUI::GetPriceText(*product), TimeUtils::CountdownText(secondsLeft));
    CommonDialogUI::Open(question, [productId] { PurchaseManager::PurchaseProduct(productId); });
}

void BattlePassPurchase::ShowPrice(
    const std::string& productId, const Image& currencyIcon, const Text& priceText) {
    const ProductData* product = DataManager::Products.Find(productId);
    if (!product) return;
    currencyIcon.Set(ShopUI::GetCurrencySprite(product->CurrencyType));
    priceText.Set(ShopUI::GetPriceText(*product));
}

}  // namespace Orvanta
