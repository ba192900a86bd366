#include "account/AdmobManager.h"

#include "account/FrontendServiceClient.h"
#include "account/StageEntriesCache.h"
#include "account/UserDataManager.h"
#include "core/Log.h"
#include "data/localization/LocalizationManager.h"
#include "hosted/Ads.h"
#include "hosted/Analytics.h"
#include "interfaces/Screens.h"

namespace Orvanta::AdmobManager {

static Task<> ShowInterstitial() {
    constexpr double timeout = 30;  // seconds to load and watch the advertisement
    Analytics::LogEvent("ov_try_show_ad");
    const Task<> advertisement = Within(timeout, Ads->ShowInterstitial());
    try {
        co_await advertisement;
        Analytics::LogEvent("ov_show_ad");
    } catch (const std::exception&) {
        Analytics::LogEvent("ov_load_ad_fail_and_start_game");
        throw;  // ShowGameStartAd catches the error, so that the run starts without the advertisement
    }
}

Task<> ShowGameStartAd(MatchType match) {
    if (!Ads->IsAvailable()) co_return;
    const bool hasPaidForNoAds = CurrentUser().RemoveAds;
    if (hasPaidForNoAds) co_return;
    if (match == MatchType::Stage && StageEntriesCache::Instance().IsStageAdsFree()) co_return;
    Frontend::ShouldWatchAdsForEntryRequest request;
    request.set_matchtype(Format("{0}", match));
    const auto call = FrontendServiceClient::Instance().Call(Calls::Map::ShouldWatchAdsForEntry, request);
    try {
        const Frontend::ShouldWatchAdsForEntryResponse response = co_await call;
        if (!response.shouldwatchads()) co_return;
        const Task<> advertisement = ShowInterstitial();
        co_await advertisement;
    } catch (const std::exception&) {
        LogCurrentException("Can't show the advertisement before the run");
    }
}

// Shows a video that earns the player the reward of this task. Returns whether the player has watched it to
// its end. If no video can be shown, a message says so, because the player has pressed a button to watch one.
static Task<bool> ShowRewardedVideo(std::string taskId) {
    const Task<bool> video = Ads->ShowRewardedVideo(std::move(taskId), AuthManager::Instance().User());
    try {
        const bool isWatched = co_await video;
        Analytics::LogEvent("ov_advertisement", {{"load_result", "success"}});
        co_return isWatched;
    } catch (const std::exception&) {
        LogCurrentException("Can't show the rewarded advertisement");
    }
    Analytics::LogEvent("ov_advertisement", {{"load_result", "fail"}});
    Screens->Announce(LocalizationManager::Get("advertisement_not_available"));
    co_return false;
}

// Fetches the account repeatedly, until the reward for the advertisement can be claimed. Returns false if
// that takes too long.
static Task<bool> WaitForReward(std::string taskId) {
    constexpr int maxSyncs = 3;
    constexpr double interval = 3;  // seconds
    for (int i = 0; i < maxSyncs; ++i) {
        const Task<> sync = FrontendServiceClient::Instance().Sync();
        co_await sync;
        if (CurrentUser().HasClaimable(taskId)) co_return true;
        co_await UnscaledDelay(interval);
    }
    co_return false;
}

Task<bool> ShowAd(std::string taskId) {
    const Task<bool> video = ShowRewardedVideo(taskId);
    const bool isWatched = co_await video;
    if (!isWatched) co_return false;
    // The advertising service now notifies the backend, which then makes the reward claimable.
    const Task<bool> reward = WaitForReward(taskId);
    co_return co_await reward;
}

}  // namespace Orvanta::AdmobManager
