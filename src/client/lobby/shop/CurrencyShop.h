#pragma once

#include "data/shop/CurrencyType.h"
#include "presentation/IBaseUI.h"

namespace Orvanta {

// Base class of shop screens that also sell currencies. If the player wants to buy a missing currency while
// such a screen is open, it shows its section for this currency. Otherwise, the ShopUI opens.
class CurrencyShop : public IBaseUI {
public:
    virtual void ShowCurrency(CurrencyType currency) = 0;
};

}  // namespace Orvanta
