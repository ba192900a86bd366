#pragma once

#include <optional>

#include "events/EventBus.h"
#include "lobby/currency/CurrencyAcquireEffectUI.h"
#include "lobby/currency/CurrencyAcquireEvent.h"
#include "screens/Screen.h"

namespace Orvanta {

// Base class of counters for amounts that the player can gain, such as gold. A counter adds a gain only when
// the gain's icons have flown to it. Derived classes bind `_acquireEffectUI`.
class CurrencyCounter : public View, Listener<CurrencyAcquireEvent> {
protected:
    // Shows AmountToShow(). Called when a gain has reached the counter. When the account has changed, the
    // derived class or its screen must call Refresh itself.
    virtual void Refresh() = 0;
    // Returns the amount in the account, without gains that haven't reached the counter. Never negative.
    int AmountToShow() const;

    void OnEnabled() override { StartListening(); }
    void OnDisabled() override;

    std::optional<Currency> _currency;  // empty if there is none for the amount, as for super coins
    Ref<CurrencyAcquireEffectUI> _acquireEffectUI;

private:
    void OnEvent(const CurrencyAcquireEvent& gain) override;

    int _flyingAmount = 0;  // gains whose icons are on their way to the counter
};

}  // namespace Orvanta
