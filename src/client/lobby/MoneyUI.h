#pragma once

#include "data/shop/CurrencyType.h"
#include "lobby/currency/CurrencyCounter.h"

namespace Orvanta {

// Shows how much of a currency the player has. The number counts up or down to a new amount.
class MoneyUI final : public CurrencyCounter {
public:
    void Refresh() override;

private:
    void OnCreated() override;
    void OnClick() const;

    CurrencyType _currencyType{};
    TEMPLATE_FIELDS(_currencyType)

    Image _icon;
    Button _btn;
    BIND(_icon, _btn, _acquireEffectUI)
};

}  // namespace Orvanta
