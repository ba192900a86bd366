#pragma once

#include "data/shop/CurrencyType.h"
#include "events/EventBus.h"
#include "lobby/currency/CurrencyAcquireEffectUI.h"
#include "lobby/currency/CurrencyAcquireEvent.h"
#include "screens/Screen.h"

namespace Orvanta {

// How much the player has of a currency. A change counts up or down; what he wins is counted when it has flown here.
class MoneyUI final : public View, Listener<CurrencyAcquireEvent> {
public:
    void Refresh();

private:
    void OnCreated() override;
    void OnEnabled() override { StartListening(); }
    void OnDisabled() override;
    void OnEvent(const CurrencyAcquireEvent& gain) override;

    int _flying = 0;
    CurrencyType _currencyType{};
    TEMPLATE_FIELDS(_currencyType)

    Image _icon;
    Button _btn;
    Ref<CurrencyAcquireEffectUI> _acquireEffectUI;
    BIND(_icon, _btn, _acquireEffectUI)
};

}  // namespace Orvanta
