/*
 * Claims free offers through the backend, either on a click or for advertisements watched earlier.
 * Both ways end in ClaimOffers, which claims first and requests the catalogue second. ClaimOrBuy
 * passes whatever needs no advertisement on to ShopUI::OnClickSlot.
 */
#include "lobby/shop/TodayOffers.h"

#include "account/AdmobManager.h"
#include "account/FrontendServiceClient.h"
#include "account/UserDataManager.h"
#include "core/Log.h"
#include "data/localization/LocalizationManager.h"
#include "lobby/rewards/ClaimRewardRequest.h"
#include "lobby/shop/ShopOffers.h"
#include "lobby/shop/ShopUI.h"
#include "presentation/popups/AnnouncementUI.h"
#include "presentation/popups/CommonLoadingUI.h"

namespace Orvanta {

namespace {

// Claims the offers, then requests the catalogue, so that the shop shows the offers as claimed.
Task<> ClaimOffers(std::vector<ClaimRewardContainer> offers) {
    const Task<> claim = ClaimRewardRequest::ClaimRewards(std::move(offers));
    try {
        co_await claim;
    } catch (...) {
        // A failed claim is only logged, so the catalogue is still requested and the shop shows
        // the backend's current state.
        LogCurrentException("Can't claim the offers of the day");
    }
    const Task<> catalogue = FrontendServiceClient::Instance().GetCatalog();
    co_await catalogue;
}

// Shows the advertisement for a task. Returns whether the task's reward can be claimed afterwards.
Task<bool> ShowAdFor(std::string taskId) {
    // Lives until the coroutine ends, also if the advertisement throws.
    const CommonLoadingUI::Shown waiting;
    const Task<bool> ad = AdmobManager::ShowAd(std::move(taskId));
    co_return co_await ad;
}

// Takes the product by value: ClaimOrBuy doesn't await this task, so its reference may be gone
// before the advertisement ends.
Task<> ShowAdAndClaim(ProductData product) {
    const Task<bool> ad = ShowAdFor(product.ProductId);
    const bool isClaimable = co_await ad;
    if (!isClaimable) co_return;
    const Task<> claim = ClaimOffers({{product.ProductId, product.RewardIds}});
    co_await claim;
}

}  // namespace

void TodayOffers::ClaimOrBuy(const ProductData& product) {
    // Checked first, so that nobody watches an advertisement for an offer that needs the pass.
    if (ShopOffers::NeedsPaidPass(product))
        return AnnouncementUI::Open(LocalizationManager::Get("shop_battlepass_required"));
    if (ShopOffers::IsFreeForAd(product) && !ShopOffers::IsSoldOut(product))
        ShowAdAndClaim(product);
    else
        ShopUI::OnClickSlot(product);
}

Task<> TodayOffers::ClaimMissedRewards() {
    std::vector<ClaimRewardContainer> missed;
    for (const ProductData& product : ShopOffers::Of(ShopTabType::TodayItem))
        if (UserDataManager::Instance().UserData.HasClaimable(product.ProductId))
            missed.push_back({product.ProductId, product.RewardIds});
    // Without missed rewards, the catalogue isn't requested either.
    if (missed.empty()) co_return;
    const Task<> claim = ClaimOffers(std::move(missed));
    co_await claim;
}

}  // namespace Orvanta
