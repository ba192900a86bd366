#pragma once

#include "lobby/pass/BattlePassMissionSlotUI.h"
#include "lobby/pass/BattlePassPageUI.h"
#include "lobby/pass/BattlePassStockIndicator.h"
#include "lobby/pass/BattlePassWeeklyPointsIndicator.h"

namespace Orvanta {

// The page of the pass that shows where points come from: daily missions, missions of the pass, and races.
class BattlePassMissionPageUI final : public BattlePassPageUI {
public:
    static bool HasClaimable();

private:
    void OnEnabled() override;
    void OnDisabled() override;
    void Refresh() override;

    Routine _countdown;

    std::vector<Ref<BattlePassMissionSlotUI>> _missionSlots;
    Ref<BattlePassStockIndicator> _stockIndicator;
    Ref<BattlePassWeeklyPointsIndicator> _weeklyPointsIndicator;
    Text _txtRemainingRefreshTime;
    BIND(_missionSlots, _stockIndicator, _weeklyPointsIndicator, _txtRemainingRefreshTime)
};

}  // namespace Orvanta
