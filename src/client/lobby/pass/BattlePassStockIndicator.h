#pragma once

#include "screens/Screen.h"
#include "tasks/Routine.h"

namespace Orvanta {

// The pass points that races can still bring today, and when there will be more.
class BattlePassStockIndicator final : public View {
public:
    void ShowStockPoints();

private:
    void OnEnabled() override;
    void OnDisabled() override { _countdown.Stop(); }
    void UpdateRemainingTime(double left) const;

    Routine _countdown;

    Image _imgPassPoint;
    Text _txtStockCount, _txtStockRecovery, _txtRefillTime;
    BIND(_imgPassPoint, _txtStockCount, _txtStockRecovery, _txtRefillTime)
};

}  // namespace Orvanta
