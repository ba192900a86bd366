#pragma once

#include <optional>

#include "events/EventBus.h"
#include "lobby/currency/CurrencyAcquireEffectUI.h"
#include "lobby/currency/CurrencyAcquireEvent.h"
#include "screens/Screen.h"

namespace Orvanta {

// A place where something is counted that players win: it goes up when what was won has flown here. Bind `_acquireEffectUI`, a
// CurrencyAcquireEffectUI, and draw again whenever it says so and when the account has changed.
class CurrencyCounter : public View, Listener<CurrencyAcquireEvent> {
protected:
    virtual void Refresh() = 0;
    int Arrived() const;  // so much of it, as far as the player has seen it come

    void OnEnabled() override { StartListening(); }
    void OnDisabled() override;

    std::optional<Currency> _currency;  // none if it doesn't fly
    Ref<CurrencyAcquireEffectUI> _acquireEffectUI;

private:
    void OnEvent(const CurrencyAcquireEvent& gain) override;

    int _flying = 0;
};

}  // namespace Orvanta
