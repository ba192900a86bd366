#pragma once

#include "data/shop/CurrencyType.h"
#include "presentation/IBaseUI.h"

namespace Orvanta {

// A shop screen that also sells currencies. If such a screen is open when a player can't pay a price, it
// shows its section for that currency, instead of the ShopUI being opened.
class CurrencyShop : public IBaseUI {
public:
    virtual void ShowCurrency(CurrencyType currency) = 0;
};

}  // namespace Orvanta
