/*
 * Hands the current account data to the mission slots and the two indicators, and runs a countdown
 * to the next day while the page is enabled. The static HasClaimable reads the same data without
 * needing an open page.
 */
#include "lobby/pass/BattlePassMissionPageUI.h"

#include "account/UserDataManager.h"
#include "data/localization/TimeUtils.h"
#include "lobby/CountDownThenUpdateAccount.h"

namespace Orvanta {

REGISTER_COMPONENT(BattlePassMissionPageUI)

bool BattlePassMissionPageUI::HasClaimable() {
    const UserData& player = UserDataManager::Instance().UserData;
    // Mission numbers start at 1, so the last one equals Count.
    for (int number = 1; number <= BattlePassMissionSlotUI::Count; ++number) {
        const MissionSlotData mission(player, number);
        if (BattlePassMissionSlotUI::CanBeClaimed(mission)) return true;
    }
    return BattlePassWeeklyPointsIndicator::HasClaimable();
}

void BattlePassMissionPageUI::OnEnabled() {
    BattlePassPageUI::OnEnabled();
    _countdown = CountDownThenUpdateAccount(
        [] { return UserDataManager::Instance().UserData.TimeUntilNextDay(); },
        [this](double secondsLeft) { _txtRemainingRefreshTime.Set(TimeUtils::CountdownText(secondsLeft)); });
}

void BattlePassMissionPageUI::OnDisabled() {
    BattlePassPageUI::OnDisabled();
    _countdown.Stop();
}

void BattlePassMissionPageUI::Refresh() {
    int missionNumber = 1;
    // A slot's position decides its mission: the first shows number 1. HasClaimable checks Count
    // missions however many slots are bound, so both numbers must match.
    for (const Ref<BattlePassMissionSlotUI>& slot : _missionSlots) {
        slot->ApplyData({UserDataManager::Instance().UserData, missionNumber});
        ++missionNumber;
    }
    _stockIndicator->ShowStockPoints();
    _weeklyPointsIndicator->ShowWeeklyPoints();
}

}  // namespace Orvanta
