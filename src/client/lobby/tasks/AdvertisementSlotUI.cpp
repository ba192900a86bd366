/*
 * Shows an advertisement with its reward and runs the flow from watching to claiming. ApplyData
 * stores the record and fills the card, and a click starts a coroutine that shows the
 * advertisement if needed and then claims through ClaimTasks.
 */
#include "lobby/tasks/AdvertisementSlotUI.h"

#include "account/AdmobManager.h"
#include "account/UserDataManager.h"
#include "data/localization/LocalizationManager.h"
#include "foundations/DebugPrint.h"
#include "lobby/tasks/ClaimTasks.h"
#include "presentation/popups/CommonLoadingUI.h"

namespace Orvanta {

REGISTER_COMPONENT(AdvertisementSlotUI)
REGISTER_COMPONENT(AdvertisementListUI)

namespace {

// The loading screen belongs to this coroutine's frame, so it stays up until the advertisement has
// finished and is gone before the claim starts. The id is taken by value because the coroutine can
// outlive the caller's string.
Task<bool> ShowAdvertisement(std::string taskId) {
    const CommonLoadingUI::Shown waiting;
    const Task<bool> shown = AdmobManager::ShowAd(std::move(taskId));
    co_return co_await shown;
}

// Shows the advertisement, then claims its reward. If the player has already watched the advertisement, but
// not claimed the reward, only claims the reward. Currencies fly from `button` to their counters.
Task<> WatchAndClaim(AdvertisementData advertisement, Widget button) {
    const bool isWatched = UserDataManager::Instance().UserData.HasClaimable(advertisement.TaskId);
    if (!isWatched) {
        const Task<bool> watch = ShowAdvertisement(advertisement.TaskId);
        const bool isClaimable = co_await watch;
        if (!isClaimable) {
            DebugPrint::LogWarning("AdvertisementSlotUI",
                "The reward of advertisement '{0}' can't be claimed", advertisement.TaskId);
            co_return;
        }
    }
    // All reward ids are claimed here, although the card shows only the first one.
    const Task<bool> claim = ClaimTasks({{advertisement.TaskId, advertisement.RewardIds}}, button);
    co_await claim;
}

}  // namespace

void AdvertisementSlotUI::OnCreated() {
    _btnShowAd.Clicked().Add(*this, &AdvertisementSlotUI::OnClickShowAd);
}

void AdvertisementSlotUI::ApplyData(const AdvertisementSlotData& advertisement) {
    _slotData = advertisement;
    const std::vector<std::string>& rewards = advertisement.AdvertisementData.RewardIds;
    // With the ids {A, B} the card shows A. An empty list or an id without a row gives null, and
    // the slot then shows nothing.
    const RewardData* reward = rewards.empty() ? nullptr : DataManager::RewardData.Find(rewards.front());
    if (reward)
        _contentSlotUI->ShowContent(reward->ContentId, reward->Amount);
    else
        _contentSlotUI->ShowNothing();
    if (advertisement.IsClaimed)
        _txtAdsButton.Set(LocalizationManager::Get(LocalizationKey::ADVERTISEMENT_UI_CLAIMED));
    else
        _txtAdsButton.Set(LocalizationManager::Get(LocalizationKey::ADVERTISEMENT_UI_ADS));
    // A claimed advertisement is never available, so this also turns off the button below the
    // "claimed" text.
    _btnShowAd.SetInteractable(advertisement.Available);
}

void AdvertisementSlotUI::OnClickShowAd() {
    // The task isn't awaited. It works on its own copy of the advertisement, so a later ApplyData
    // can't change which reward is claimed.
    WatchAndClaim(_slotData.AdvertisementData, _btnShowAd);
}

}  // namespace Orvanta
