/*
 * Keeps the track page in step with the account: while the page is enabled, it listens for account
 * changes and pressed rewards and counts down to the season's end. Refresh rebuilds the steps from
 * the account, and the claim-all button works on the steps that the list holds.
 */
#include "lobby/pass/BattlePassTrackPageUI.h"

#include <algorithm>

#include "account/UserDataManager.h"
#include "data/localization/TimeUtils.h"
#include "lobby/CountDownThenUpdateAccount.h"

namespace Orvanta {

REGISTER_COMPONENT(BattlePassTrackPageUI)

void BattlePassTrackPageUI::OnCreated() {
    _btnClaimAll.Clicked().Add(*this, &BattlePassTrackPageUI::OnClickClaimAll);
}

void BattlePassTrackPageUI::OnEnabled() {
    BattlePassPageUI::OnEnabled();
    // The base must be named: the page also inherits a Listener for UserDataSyncEvent, so a plain
    // StartListening would be ambiguous.
    Listener<BattlePassRewardFocusEvent>::StartListening();
    const auto secondsToSeasonEnd = [] {
        const DateTime seasonEnd = UserDataManager::Instance().UserData.BattlePass.SeasonEndDate;
        return Time().SecondsUntil(seasonEnd);
    };
    _countdown = CountDownThenUpdateAccount(secondsToSeasonEnd,
        [this](double secondsLeft) { _txtRemainingSeasonTime.Set(TimeUtils::CountdownText(secondsLeft)); });
}

void BattlePassTrackPageUI::OnDisabled() {
    BattlePassPageUI::OnDisabled();
    Listener<BattlePassRewardFocusEvent>::StopListening();
    _countdown.Stop();
    // Otherwise, a tip left open would show again when the page is next enabled.
    _tip->Self().SetActive(false);
}

void BattlePassTrackPageUI::Refresh() {
    const UserData& player = UserDataManager::Instance().UserData;
    // This comes first, because the claim-all button below is shown or hidden by the list's data.
    _scroll->SetData(BattlePassTrackProvider::StepData(player));
    _advertiseReward->ShowAdvertiseReward();
    for (const Ref<BattlePassTierUI>& tier : _tiers) tier->ShowTier(player.BattlePass.Type);
    _btnClaimAll.SetActive(std::ranges::any_of(_scroll->Data(), &BattlePassTrackSlotData::HasClaimable));
}

void BattlePassTrackPageUI::OnClickClaimAll() {
    std::vector<BattlePassRewardData> rewards;
    // Collects locked rewards too, since Claim filters them out. Claimable VVIP rewards that a
    // slot still hides behind the VIP reward are included.
    for (const BattlePassTrackSlotData& step : _scroll->Data())
        rewards.insert(rewards.end(), step.Rewards.begin(), step.Rewards.end());
    BattlePassRewardSlotUI::Claim(rewards, _btnClaimAll);
}

}  // namespace Orvanta
