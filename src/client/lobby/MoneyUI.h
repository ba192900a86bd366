#pragma once

#include "data/shop/CurrencyType.h"
#include "screens/Screen.h"

namespace Orvanta {

// How much the player has of a currency. A change counts up or down.
class MoneyUI final : public View {
public:
    void Refresh();

private:
    void OnCreated() override;
    void OnClick();

    CurrencyType _currencyType{};
    TEMPLATE_FIELDS(_currencyType)

    Image _icon;
    Button _btn;
    BIND(_icon, _btn)
};

}  // namespace Orvanta
