#pragma once

#include <functional>

#include "screens/Screen.h"

namespace Orvanta {

// Belongs to a counter. Shows icons that fly to the counter from the place where the player has gained
// something.
class CurrencyAcquireEffectUI final : public View {
public:
    // Calls `onLanded` when the icons reach the counter, or at once if `startPivot` is null.
    void Fly(const Widget& startPivot, int amount, std::function<void()> onLanded);

private:
    void OnCreated() override;
    // `_onLanded` would subtract the gain from CurrencyCounter::_flyingAmount. It needn't be called, because
    // the counter is disabled at the same time and resets that amount itself.
    void OnDisabled() override { _onLanded = {}; }
    void CallOnLanded();

    std::function<void()> _onLanded;
};

}  // namespace Orvanta
