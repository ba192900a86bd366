/*
 * Sends the claim for a list of pass tasks and starts the acquire effect at the caller's widget
 * through the onSeen callback. If the claim fails, the pass screen is closed and the account
 * synced.
 */
#include "lobby/pass/ClaimPassRewards.h"

#include "account/FrontendServiceClient.h"
#include "data/localization/LocalizationManager.h"
#include "foundations/Utils.h"
#include "lobby/currency/CurrencyChangeBroadcaster.h"
#include "lobby/pass/BattlePassUI.h"

namespace Orvanta {

// Who got nothing finds his account as the backend knows it.
static Task<> Claim(std::vector<ClaimRewardContainer> tasks, Widget from) {
    const auto onSeen = [from] { CurrencyChangeBroadcaster::PlayAcquireEffect(from); };
    const Task<> claim = ClaimRewardRequest::ClaimRewards(std::move(tasks), onSeen);
    const Task<bool> told =
        Utils::PopupOnErrorAsync(claim, LocalizationManager::Get(LocalizationKey::ERROR_MSG_CLAIM_REWARD));
    const bool isClaimed = co_await told;
    if (isClaimed) co_return;
    UIManager::Instance().CloseUI<BattlePassUI>();
    FrontendServiceClient::Instance().Sync();
}

void ClaimPassRewards(std::vector<ClaimRewardContainer> tasks, Widget from) {
    // An empty list sends no request, so neither an effect nor an error popup follows.
    if (!tasks.empty()) Claim(std::move(tasks), from);
}

}  // namespace Orvanta
