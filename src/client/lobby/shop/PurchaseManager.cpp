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
    // From now on, the counters don't show new gains until PlayAcquireEffect is called. That happens when the
    // player has seen what was bought, or in UpdateAccountAfterFailure.
    CurrencyChangeBroadcaster::HoldBackGains();
    const auto call = FrontendServiceClient::Instance().Call(Calls::Shop::Purchase, request);
    const Frontend::PurchaseResponse response = co_await call;
    Winnings winnings;
    winnings.Add(product.RewardIds, response.rewardclaims());
    const auto releaseGains = [] { CurrencyChangeBroadcaster::PlayAcquireEffect(); };
    winnings.Show(releaseGains);
}

// Buys a product. If the purchase fails, shows a message to the player and returns the exception, which
// SyncPurchase throws later. Otherwise returns null.
Task<std::exception_ptr> TryPurchase(ProductData product) {
    const Task<> purchase = Purchase(product);
    try {
        co_await purchase;
        co_return nullptr;
    } catch (const std::exception& error) {
        const std::string name = LocalizationManager::Get(product.NameKey);
        DebugPrint::LogError("PurchaseManager", "{0} {1}", error.what(), name);
        Screens->Announce(Utils::FailureText(Format(LocalizationManager::Get("purchase_failed"), name)));
        co_return std::current_exception();
    }
}

// Called when a purchase has failed. The backend may have sold the product even so, if only its response was
// lost. So this updates the account, and releases the gains that Purchase has held back.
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
    // TryPurchase returns the exception instead of throwing it, because a catch block can't contain co_await.
    const Task<std::exception_ptr> purchase = TryPurchase(std::move(product));
    const std::exception_ptr failure = co_await purchase;
    if (failure) {
        const Task<> accountUpdate = UpdateAccountAfterFailure();
        co_await accountUpdate;
    }
    // The catalogue says how many more of each product the player can buy, so it must be requested again.
    const Task<bool> catalogue = Utils::PopupOnErrorAsync(FrontendServiceClient::Instance().GetCatalog(),
        LocalizationManager::Get(LocalizationKey::ERROR_MSG_FAILED_TO_GET_CATALOG));
    co_await catalogue;
    if (failure) std::rethrow_exception(failure);
}

}  // namespace Orvanta
