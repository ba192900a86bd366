#pragma once

#include "lobby/currency/CurrencyCounter.h"

namespace Orvanta {

// What the player races for.
class TrophyCounterUI final : public CurrencyCounter {
public:
    void Refresh() override { Self().SetSetting("amount", Arrived()); }

private:
    void OnCreated() override { _currency = Currency::Trophies; }
    BIND(_acquireEffectUI)
};

}  // namespace Orvanta
