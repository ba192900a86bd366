#pragma once

#include "data/shop/CurrencyType.h"
#include "presentation/IBaseUI.h"

namespace Orvanta {

// A shop that also sells what one pays with. Who has too little stays in the one that is open.
class CurrencyShop : public IBaseUI {
public:
    virtual void LeadTo(CurrencyType currency) = 0;
};

}  // namespace Orvanta
