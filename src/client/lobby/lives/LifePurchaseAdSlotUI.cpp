#include "lobby/lives/LifePurchaseAdSlotUI.h"

#include "account/FrontendServiceClient.h"
#include "core/Log.h"
#include "core/Text.h"
#include "data/rewards/RewardData.h"
#include "foundations/TimeUtils.h"
#include "hosted/AdmobManager.h"
#include "hosted/Ads.h"
#include "lobby/rewards/ClaimRewardRequest.h"
#include "presentation/UIManager.h"
#include "tasks/Waits.h"

namespace Orvanta {

REGISTER_COMPONENT(LifePurchaseAdSlotUI)

void LifePurchaseAdSlotUI::OnCreated() {
    _showAdButton.Clicked().Add(*this, &LifePurchaseAdSlotUI::OnClickShowAd);
}

void LifePurchaseAdSlotUI::OnEnabled() {
    StartListening();
    _countdown.Stop();
    _countdown = UpdateExpiration();
}

void LifePurchaseAdSlotUI::OnDisabled() {
    StopListening();
    _countdown.Stop();
}

void LifePurchaseAdSlotUI::Refresh(LifePurchaseType tab) {
    _tabType = tab;
    Self().SetActive(Ads->HasAds());
    const LifeOffer offer = LifeOffer::Of(tab);
    const RewardData& reward =
        DataManager::RewardData[DataManager::AdvertisementData[offer.AdTaskId].RewardIds.front()];
    _reward->ShowContent(reward.ContentId, reward.Amount);
    _adCountText.Set(Format("{0}/{1}", offer.AdTickets, offer.MostAdTickets));
    _showAdButton.SetInteractable(offer.AdTickets > 0);
}

// A minute that has begun counts. When the time is up, the account says whether there are new ones.
Routine LifePurchaseAdSlotUI::UpdateExpiration() {
    constexpr double minute = 60;
    for (;;) {
        const double left = LifeOffer::Of(_tabType).RefillTime.SecondsSince(Time().UtcNow());
        _expirationText.Set(TimeUtils::TimeToStringDHMHideZero(left > 0 ? left + minute : 0));
        if (left <= 0) FrontendServiceClient::Instance().SyncNowAndThen();
        co_await UnscaledDelay(1);
    }
}

void LifePurchaseAdSlotUI::OnClickShowAd() {
    ShowAd();
}

Task<> LifePurchaseAdSlotUI::ShowAd() {
    _showAdButton.SetInteractable(false);
    UIManager::Instance().IsEscapeLocked = true;
    try {
        const std::string task = LifeOffer::Of(_tabType).AdTaskId;
        const Task<bool> shown = AdmobManager::ShowAd(task);
        const bool isClaimable = co_await shown;
        const Task<> claim = isClaimable ? ClaimRewardRequest::ClaimRewards(
                                               {{task, DataManager::AdvertisementData[task].RewardIds}})
                                         : Task<>();
        co_await claim;
    } catch (...) {
        LogCurrentException("The advertisement brings nothing");
    }
    UIManager::Instance().IsEscapeLocked = false;
}

}  // namespace Orvanta
