/*
 * Starts, continues and skips endless runs by combining backend calls with the local user data.
 * PlayFromStart waits for the reset before it calls Play, because Play takes the map from the last
 * record in the user data. The reset also precedes the check for lives in Play, so callers that
 * want to keep the old run must check first.
 */
#include "lobby/endless/EndlessRun.h"

#include "account/FrontendServiceClient.h"
#include "account/UserDataManager.h"
#include "calls/Challenge.h"
#include "core/Text.h"
#include "lobby/lives/LifePurchaseUI.h"
#include "presentation/popups/CommonLoadingUI.h"
#include "race/PlayAlone.h"

namespace Orvanta {

static Task<> ResetRun(MatchType match) {
    // Stays in scope across the co_await, and is destroyed even if the call throws.
    const CommonLoadingUI::Shown waiting;
    Frontend::ResetChallengeRequest request;
    request.set_matchtype(Format("{0}", match));
    const auto call = FrontendServiceClient::Instance().Call(Calls::Challenge::ResetChallenge, request);
    co_await call;
}

Task<> EndlessRun::PlayFromStart(MatchType match) {
    const Task<> reset = ResetRun(match);
    co_await reset;
    const Task<> run = Play(match);
    co_await run;
}

Task<> EndlessRun::Skip(MatchType match) {
    const CommonLoadingUI::Shown waiting;
    Frontend::SkipChallengeRequest request;
    request.set_matchtype(Format("{0}", match));
    const auto call = FrontendServiceClient::Instance().Call(Calls::Challenge::SkipChallenge, request);
    co_await call;
}

Task<> EndlessRun::Play(MatchType match) {
    const Task<bool> lifeCheck = LifePurchaseUI::CheckLifeOrOfferPurchase(match);
    const bool hasLife = co_await lifeCheck;
    if (!hasLife) co_return;
    const Challenge& challenge = UserDataManager::Instance().UserData.ChallengeOf(match);
    // Calling back() on an empty vector would be undefined behavior.
    if (challenge.Data.Records.empty()) throw std::runtime_error("this endless run hasn't begun");
    const Commons::MapEntry& currentMap = *challenge.Data.Records.back().Map;
    const Task<> run = PlayAlone(match, currentMap);
    co_await run;
}

}  // namespace Orvanta
