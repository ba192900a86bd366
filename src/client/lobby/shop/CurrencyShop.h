#pragma once

#include "data/shop/CurrencyType.h"
#include "presentation/IBaseUI.h"

namespace Orvanta {

// Base class of shop screens that also sell currencies. When the player can't pay a price, an open screen of
// this kind shows its section for the missing currency. If no such screen is open, the ShopUI opens.
class CurrencyShop : public IBaseUI {
public:
    virtual void ShowCurrency(CurrencyType currency) = 0;
};

}  // namespace Orvanta
