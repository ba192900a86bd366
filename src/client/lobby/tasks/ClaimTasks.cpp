/*
 * Wraps the claim request with the currency effect, the error popup and the reload after a
 * failure, so that the task pages share one way to claim.
 */
#include "lobby/tasks/ClaimTasks.h"

#include "account/FrontendServiceClient.h"
#include "data/localization/LocalizationManager.h"
#include "interfaces/PopupOnError.h"
#include "lobby/currency/CurrencyChangeBroadcaster.h"

namespace Orvanta {

Task<bool> ClaimTasks(std::vector<ClaimRewardContainer> tasks, Widget button) {
    // The widget is captured by value, so the callback doesn't depend on this coroutine's frame.
    const auto onSeen = [button] { CurrencyChangeBroadcaster::PlayAcquireEffect(button); };
    const Task<> claim = ClaimRewardRequest::ClaimRewards(std::move(tasks), onSeen);
    const Task<bool> succeeded =
        Utils::PopupOnErrorAsync(claim, LocalizationManager::Get(LocalizationKey::ERROR_MSG_CLAIM_REWARD));
    const bool isClaimed = co_await succeeded;
    // After a failed call the local account may no longer match the backend.
    if (!isClaimed) FrontendServiceClient::Instance().TrySync();
    co_return isClaimed;
}

}  // namespace Orvanta
