#include "lobby/lives/LifePurchaseAdSlotUI.h"

#include "account/AdmobManager.h"
#include "account/FrontendServiceClient.h"
#include "core/Log.h"
#include "core/Text.h"
#include "data/localization/TimeUtils.h"
#include "data/rewards/RewardData.h"
#include "hosted/Ads.h"
#include "lobby/RefillCountdown.h"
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
    _countdown =
        CountDownToRefill([this] { return LifeOffer::Of(_tabType).RefillTime.SecondsSince(Time().UtcNow()); },
            [this](double left) { ShowExpiration(left); });
}

void LifePurchaseAdSlotUI::OnDisabled() {
    StopListening();
    _countdown.Stop();
}

void LifePurchaseAdSlotUI::Refresh(LifePurchaseType tab) {
    _tabType = tab;
    Self().SetActive(Ads->IsAvailable());
    const LifeOffer offer = LifeOffer::Of(tab);
    const RewardData& reward =
        DataManager::RewardData[DataManager::AdvertisementData[offer.AdTaskId].RewardIds.front()];
    _reward->ShowContent(reward.ContentId, reward.Amount);
    _adCountText.Set(Format("{0}/{1}", offer.AdTickets, offer.MaxAdTickets));
    _showAdButton.SetInteractable(offer.AdTickets > 0);
}

// Adds a minute, because the text leaves out the seconds.
void LifePurchaseAdSlotUI::ShowExpiration(double left) const {
    constexpr double minute = 60;
    _expirationText.Set(TimeUtils::TimeToStringDHMHideZero(left > 0 ? left + minute : 0));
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
        LogCurrentException("Can't show the advertisement or claim its reward");
    }
    UIManager::Instance().IsEscapeLocked = false;
}

}  // namespace Orvanta
