#include "lobby/pass/BattlePassPurchase.h"

#include <cmath>

#include "account/UserDataManager.h"
#include "core/Text.h"
#include "data/localization/LocalizationManager.h"
#include "data/shop/ProductData.h"
#include "foundations/TimeUtils.h"
#include "lobby/shop/PurchaseManager.h"
#include "online/GroupSessionManager.h"
#include "ports/Screens.h"
#include "presentation/popups/CommonDialogUI.h"

namespace Orvanta {

void BattlePassPurchase::Ask(const std::string& productId) {
    const ProductData* product = DataManager::Products.Find(productId);
    if (!product)
        return Screens->Announce(LocalizationManager::Get(LocalizationKey::ERROR_MSG_FAILED_TO_GET_CATALOG));
    if (!PurchaseManager::IsPurchaseAvailable(*product))
        return Screens->Announce(
            Format(LocalizationManager::Get("pass_not_enough_gems"), PriceText(productId)));
    const double left =
        UserDataManager::Instance().UserData.BattlePass.SeasonEndDate.SecondsSince(Time().UtcNow());
    CommonDialogUI::Open(Format(LocalizationManager::Get(product->DescKey), PriceText(productId),
                             TimeUtils::TimeToStringDHMHideZero(left)),
        [productId] { PurchaseManager::PurchaseProduct(productId); });
}

std::string BattlePassPurchase::PriceText(const std::string& productId) {
    const ProductData* product = DataManager::Products.Find(productId);
    return product ? Format("{0}", std::lround(product->Price)) : "";
}

}  // namespace Orvanta
