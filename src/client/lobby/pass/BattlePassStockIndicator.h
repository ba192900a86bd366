#pragma once

#include "screens/Screen.h"
#include "tasks/Routine.h"

namespace Orvanta {

// Shows the stock of pass points: how many points the player can still get from races. Also shows when the
// stock is refilled.
class BattlePassStockIndicator final : public View {
public:
    void ShowStockPoints();

private:
    void OnEnabled() override;
    void OnDisabled() override { _countdown.Stop(); }

    Routine _countdown;

    Widget _refill;  // shows the next refill; hidden while the stock is full
    Image _imgPassPoint;
    Text _txtStockCount, _txtStockRecovery, _txtRefillTime;
    BIND(_refill, _imgPassPoint, _txtStockCount, _txtStockRecovery, _txtRefillTime)
};

}  // namespace Orvanta
