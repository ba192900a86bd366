/*
 * Ties the shared counter logic to trophies and writes its result to a widget setting.
 */
#pragma once

#include "lobby/currency/CurrencyCounter.h"

namespace Orvanta {

// Shows the player's trophies.
class TrophyCounterUI final : public CurrencyCounter {
public:
    void Refresh() override { Self().SetSetting("amount", AmountToShow()); }

private:
    // Without a currency, AmountToShow returns 0.
    void OnCreated() override { _currency = Currency::Trophies; }
    BIND(_acquireEffectUI)
};

}  // namespace Orvanta
