#pragma once

#include <optional>

#include "events/EventBus.h"
#include "lobby/currency/CurrencyAcquireEffectUI.h"
#include "lobby/currency/CurrencyAcquireEvent.h"
#include "screens/Screen.h"

namespace Orvanta {

// Base class of counters for amounts that the player can gain. A gain is added when its icons have reached
// the counter. Derived classes bind `_acquireEffectUI` and show ArrivedAmount() in Refresh. Refresh is called
// after each arrival; when the account has changed, the derived class or its screen must call it.
class CurrencyCounter : public View, Listener<CurrencyAcquireEvent> {
protected:
    virtual void Refresh() = 0;
    int ArrivedAmount() const;  // the amount in the account, without gains that haven't reached the counter

    void OnEnabled() override { StartListening(); }
    void OnDisabled() override;

    std::optional<Currency> _currency;  // empty if there is none for the amount, as for super coins
    Ref<CurrencyAcquireEffectUI> _acquireEffectUI;

private:
    void OnEvent(const CurrencyAcquireEvent& gain) override;

    int _flyingAmount = 0;  // gains whose icons are on their way to the counter
};

}  // namespace Orvanta
