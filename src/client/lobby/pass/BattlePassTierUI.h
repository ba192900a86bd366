#pragma once

#include "data/progression/BattlePassData.h"
#include "screens/Screen.h"

namespace Orvanta {

// A tier of the pass, at the left of its rewards: the player has it, or can get it here.
class BattlePassTierUI final : public View {
public:
    void ShowTier(BattlePassType held);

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
