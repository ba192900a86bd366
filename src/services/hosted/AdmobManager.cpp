/*
 * Lets the backend decide about advertisements: it says whether one is due before a run, and a
 * watched video counts only once the synced user data shows the reward.
 */
#include "hosted/AdmobManager.h"

#include "account/FrontendServiceClient.h"
#include "account/StageEntriesCache.h"
#include "account/UserDataManager.h"
#include "core/Log.h"
#include "hosted/Ads.h"

namespace Orvanta::AdmobManager {

static const UserData& Player() {
    return UserDataManager::Instance().UserData;
}

Task<> ShowGameStartAd(MatchType match) {
    constexpr double longest = 30;  // seconds
    // These local checks come first, so that no request is sent for players who can't or needn't
    // see an advertisement.
    if (!Ads->HasAds() || Player().RemoveAds) co_return;
    if (match == MatchType::Stage && StageEntriesCache::Instance().IsStageAdsFree()) co_return;
    Frontend::ShouldWatchAdsForEntryRequest request;
    request.set_matchtype(Format("{0}", match));
    const auto asked = FrontendServiceClient::Instance().Call(Calls::Map::ShouldWatchAdsForEntry, request);
    try {
        const Frontend::ShouldWatchAdsForEntryResponse answer = co_await asked;
        if (!answer.shouldwatchads()) co_return;
        const Task<> shown = Within(longest, Ads->ShowInterstitial());
        co_await shown;
    } catch (const std::exception&) {
        LogCurrentException("The run begins without an advertisement");
    }
}

Task<bool> ShowAd(std::string taskId) {
    constexpr int tries = 3;
    constexpr double interval = 3;  // seconds, in which the service tells the backend
    const Task<bool> shown = Ads->ShowRewardedVideo(taskId, AuthManager::Instance().User());
    const bool isWatched = co_await shown;
    // Syncs at about 0, 3 and 6 seconds, plus the time the calls take, because the reward may
    // arrive late. A video that wasn't watched to its end skips the loop and gives false at once.
    for (int i = 0; isWatched && i < tries; ++i) {
        const Task<> sync = FrontendServiceClient::Instance().Sync();
        co_await sync;
        if (Player().HasClaimable(taskId)) co_return true;
        co_await UnscaledDelay(interval);
    }
    co_return false;
}

}  // namespace Orvanta::AdmobManager
