#include "lobby/shop/PurchaseManager.h"

#include <algorithm>
#include <exception>

#include "account/FrontendServiceClient.h"
#include "account/UserDataManager.h"
#include "calls/Shop.h"
#include "core/Text.h"
#include "data/localization/LocalizationManager.h"
#include "interfaces/PopupOnError.h"
#include "interfaces/Screens.h"
#include "lobby/currency/CurrencyChangeBroadcaster.h"
#include "lobby/rewards/Winnings.h"
#include "presentation/popups/CommonLoadingUI.h"

namespace Orvanta {

namespace {

Task<> Purchase(ProductData product) {
    const CommonLoadingUI::Shown waiting;
    Frontend::PurchaseRequest request;
    request.set_productid(product.ProductId);
    CurrencyChangeBroadcaster::HoldBackGains();  // until the player has seen the winnings
    const auto call = FrontendServiceClient::Instance().Call(Calls::Shop::Purchase, request);
    const Frontend::PurchaseResponse response = co_await call;
    Winnings winnings;
    winnings.Add(product.RewardIds, response.rewardclaims());
    winnings.Show([] { CurrencyChangeBroadcaster::PlayAcquireEffect(); });
}

// Called when a purchase has failed. It may have succeeded even so, if only the response was lost. So this
// updates the account, and releases the gains that Purchase has held back.
Task<> UpdateAccountAfterFailure() {
    const Task<> update = FrontendServiceClient::Instance().TrySync();
    co_await update;
    CurrencyChangeBroadcaster::PlayAcquireEffect();
}

Task<> PurchaseAndNotify(ProductData product, std::function<void()> afterPurchase) {
    const Task<> purchase = PurchaseManager::SyncPurchase(std::move(product));
    try {
        co_await purchase;
    } catch (const std::exception&) {
        // SyncPurchase has already shown the player a message about the failure.
    }
    if (afterPurchase) afterPurchase();
}

}  // namespace

double PurchaseManager::MissingAmount(const ProductData& product) {
    const UserData& player = UserDataManager::Instance().UserData;
    const auto missingFrom = [&product](int balance) { return std::max(product.Price - balance, 0.); };
    switch (product.CurrencyType) {
        case CurrencyType::Gold:
            return missingFrom(player.Gold);
        case CurrencyType::Gem:
            return missingFrom(player.Gem);
        case CurrencyType::SuperCoin:
            return missingFrom(player.SuperCoin);
        case CurrencyType::RunnerMaterial:
            return missingFrom(player.HeroMaterial);
        default:
            return 0;  // only the backend knows whether the player can pay
    }
}

void PurchaseManager::PurchaseProduct(const std::string& productId, std::function<void()> afterPurchase) {
    const ProductData* product = DataManager::Products.Find(productId);
    if (!product) return Screens->Announce(Format(LocalizationManager::Get("product_not_found"), productId));
    PurchaseAndNotify(*product, std::move(afterPurchase));
}

Task<> PurchaseManager::SyncPurchase(ProductData product) {
    const std::string name = LocalizationManager::Get(product.NameKey);
    std::exception_ptr failure;  // thrown again at the end
    try {
        const Task<> purchase = Purchase(product);
        co_await purchase;
    } catch (const std::exception& error) {
        failure = std::current_exception();
        DebugPrint::LogError("PurchaseManager", "{0} {1}", error.what(), name);
        Screens->Announce(Utils::FailureText(Format(LocalizationManager::Get("purchase_failed"), name)));
    }
    if (failure) {  // not in the catch block, where co_await isn't allowed
        const Task<> accountUpdate = UpdateAccountAfterFailure();
        co_await accountUpdate;
    }
    const Task<bool> catalogue = Utils::PopupOnErrorAsync(FrontendServiceClient::Instance().GetCatalog(),
        LocalizationManager::Get(LocalizationKey::ERROR_MSG_FAILED_TO_GET_CATALOG));
    co_await catalogue;
    if (failure) std::rethrow_exception(failure);
}

}  // namespace Orvanta
