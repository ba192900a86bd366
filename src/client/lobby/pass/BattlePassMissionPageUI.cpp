#include "lobby/pass/BattlePassMissionPageUI.h"

#include "account/UserDataManager.h"
#include "foundations/TimeUtils.h"
#include "lobby/RefillCountdown.h"

namespace Orvanta {

REGISTER_COMPONENT(BattlePassMissionPageUI)

bool BattlePassMissionPageUI::HasClaimable() {
    return BattlePassWeeklyPointsIndicator::HasClaimable();
}

void BattlePassMissionPageUI::OnEnabled() {
    BattlePassPageUI::OnEnabled();
    _countdown = CountDownToRefill([] { return UserDataManager::Instance().UserData.TimeUntilNextDay(); },
        [this](double left) { _txtRemainingRefreshTime.Set(TimeUtils::TimeToStringDHMHideZero(left)); });
}

void BattlePassMissionPageUI::OnDisabled() {
    BattlePassPageUI::OnDisabled();
    _countdown.Stop();
}

void BattlePassMissionPageUI::Refresh() {
    _stockIndicator->ShowStockPoints();
    _weeklyPointsIndicator->ShowWeeklyPoints();
}

}  // namespace Orvanta
