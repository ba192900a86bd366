#pragma once

#include "data/shop/CurrencyType.h"
#include "lobby/currency/CurrencyCounter.h"

namespace Orvanta {

// How much the player has to pay with. Each change counts up or down.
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
