/*
 * Shows the advertisement offer for the kind of life in _tabType and claims the reward after an
 * advertisement. The offer is fetched again at each use, so the ticket count and refill time are
 * current. While enabled, the slot refreshes on UserDataSyncEvent and runs a countdown to the next
 * refill. A press locks the back key until the advertisement and the claim have ended.
 */
#include "lobby/lives/LifePurchaseAdSlotUI.h"

#include "account/AdmobManager.h"
#include "account/FrontendServiceClient.h"
#include "core/Log.h"
#include "core/Text.h"
#include "data/localization/TimeUtils.h"
#include "data/rewards/RewardData.h"
#include "hosted/Ads.h"
#include "lobby/CountDownThenUpdateAccount.h"
#include "lobby/rewards/ClaimRewardRequest.h"
#include "presentation/UIManager.h"

namespace Orvanta {

REGISTER_COMPONENT(LifePurchaseAdSlotUI)

void LifePurchaseAdSlotUI::OnCreated() {
    _showAdButton.Clicked().Add(*this, &LifePurchaseAdSlotUI::OnClickShowAd);
}

void LifePurchaseAdSlotUI::OnEnabled() {
    StartListening();
    _countdown.Stop();
    // The lambda reads _tabType when it is called, so the countdown follows a change of tab
    // without a restart.
    const auto secondsToRefill = [this] { return Time().SecondsUntil(LifeOffer::Of(_tabType).AdRefillTime); };
    _countdown = CountDownThenUpdateAccount(
        secondsToRefill, [this](double secondsLeft) { ShowTimeToRefill(secondsLeft); });
}

void LifePurchaseAdSlotUI::OnDisabled() {
    StopListening();
    _countdown.Stop();
}

void LifePurchaseAdSlotUI::Refresh(LifePurchaseType tab) {
    _tabType = tab;
    Self().SetActive(Ads->IsAvailable());
    const LifeOffer offer = LifeOffer::Of(tab);
    const std::string& rewardId = DataManager::AdvertisementData[offer.AdTaskId].RewardIds.front();
    const RewardData& reward = DataManager::RewardData[rewardId];
    _reward->ShowContent(reward.ContentId, reward.Amount);
    _adCountText.Set(Format("{0}/{1}", offer.AdsLeft, offer.MaxAds));
    // With 0 of 3 advertisements left, the text is "0/3" and the button can't be pressed.
    _showAdButton.SetInteractable(offer.AdsLeft > 0);
}

void LifePurchaseAdSlotUI::ShowTimeToRefill(double secondsLeft) const {
    _expirationText.Set(TimeUtils::CountdownText(secondsLeft));
}

void LifePurchaseAdSlotUI::OnClickShowAd() {
    ShowAdAndClaimLives();
}

// Shows an advertisement, and claims the lives for watching it. The button stays disabled until the next
// Refresh, even if no advertisement could be shown.
Task<> LifePurchaseAdSlotUI::ShowAdAndClaimLives() {
    _showAdButton.SetInteractable(false);
    UIManager::Instance().IsEscapeLocked = true;
    try {
        // The id is copied before the first wait, because a Refresh during the advertisement can
        // change _tabType. The claim must be for the task whose advertisement was shown.
        const std::string taskId = LifeOffer::Of(_tabType).AdTaskId;
        const Task<bool> ad = AdmobManager::ShowAd(taskId);
        const bool canClaimLives = co_await ad;
        if (canClaimLives) {
            const Task<> claim = ClaimRewardRequest::ClaimRewards(
                {{taskId, DataManager::AdvertisementData[taskId].RewardIds}});
            co_await claim;
        }
    } catch (...) {
        LogCurrentException("Can't show the advertisement or claim its reward");
    }
    // The catch block lets failures reach this line too. Otherwise the lock would remain and the
    // popup's close button would do nothing.
    UIManager::Instance().IsEscapeLocked = false;
}

}  // namespace Orvanta
