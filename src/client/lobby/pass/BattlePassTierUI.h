#pragma once

#include "data/progression/BattlePassData.h"
#include "screens/Screen.h"

namespace Orvanta {

// A tier of the pass, shown to the left of its rewards. If the player doesn't have the tier, a button sells
// it.
class BattlePassTierUI final : public View {
public:
    void ShowTier(BattlePassType playerTier);

private:
    void OnCreated() override;

    BattlePassType _tier{};
    TEMPLATE_FIELDS(_tier)
    std::string _productId;

    Button _btnBuy;
    Image _imgCurrency;
    Text _txtPrice;
    BIND(_btnBuy, _imgCurrency, _txtPrice)
};

}  // namespace Orvanta
