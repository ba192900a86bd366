#pragma once

#include "lobby/currency/CurrencyCounter.h"
#include "tasks/Routine.h"

namespace Orvanta {

// Shows the points of the week as segments that fill up. When all segments are full, the player can claim a
// reward.
class BattlePassWeeklyPointsIndicator final : public CurrencyCounter {
public:
    static bool HasClaimable();
    void ShowWeeklyPoints() { Refresh(); }

private:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void Refresh() override;
    void OnClickClaimWeeklyRewards();

    Routine _countdown;

    Text _txtProgress, _txtRemainingTime;
    Button _btnClaimWeeklyRewards;
    Image _imgButtonBox;
    BIND(_txtProgress, _txtRemainingTime, _btnClaimWeeklyRewards, _imgButtonBox, _acquireEffectUI)
};

}  // namespace Orvanta
