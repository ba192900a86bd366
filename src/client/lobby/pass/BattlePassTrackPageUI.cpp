#include "lobby/pass/BattlePassTrackPageUI.h"

#include <algorithm>

#include "account/UserDataManager.h"
#include "data/localization/TimeUtils.h"
#include "lobby/RefillCountdown.h"

namespace Orvanta {

REGISTER_COMPONENT(BattlePassTrackPageUI)

static const BattlePass& Pass() {
    return UserDataManager::Instance().UserData.BattlePass;
}

void BattlePassTrackPageUI::OnCreated() {
    _btnClaimAll.Clicked().Add(*this, &BattlePassTrackPageUI::OnClickClaimAll);
}

void BattlePassTrackPageUI::OnEnabled() {
    BattlePassPageUI::OnEnabled();
    Listener<BattlePassRewardFocusEvent>::StartListening();
    _countdown = CountDownToRefill([] { return Pass().SeasonEndDate.SecondsSince(Time().UtcNow()); },
        [this](double left) { _txtRemainingSeasonTime.Set(TimeUtils::TimeToStringDHMHideZero(left)); });
}

void BattlePassTrackPageUI::OnDisabled() {
    BattlePassPageUI::OnDisabled();
    Listener<BattlePassRewardFocusEvent>::StopListening();
    _countdown.Stop();
    _tip->Self().SetActive(false);
}

void BattlePassTrackPageUI::Refresh() {
    const UserData& player = UserDataManager::Instance().UserData;
    _scroll->SetData(BattlePassTrackProvider::StepData(player));
    _advertiseReward->ShowAdvertiseReward();
    for (const Ref<BattlePassTierUI>& tier : _tiers) tier->ShowTier(player.BattlePass.Type);
    _btnClaimAll.SetActive(std::ranges::any_of(_scroll->Data(), &BattlePassTrackSlotData::HasClaimable));
}

void BattlePassTrackPageUI::OnClickClaimAll() {
    std::vector<BattlePassRewardData> rewards;
    for (const BattlePassTrackSlotData& step : _scroll->Data())
        rewards.insert(rewards.end(), step.Rewards.begin(), step.Rewards.end());
    BattlePassRewardSlotUI::Claim(rewards, _btnClaimAll);
}

}  // namespace Orvanta
