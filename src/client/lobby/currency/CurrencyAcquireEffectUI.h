#pragma once

#include <functional>

#include "screens/Screen.h"

namespace Orvanta {

// Lies in a counter: what the player has won flies there, from where it was won.
class CurrencyAcquireEffectUI final : public View {
public:
    // From nowhere, it has landed at once.
    void Fly(const Widget& startPivot, int amount, std::function<void()> onLanded);

private:
    void OnCreated() override;
    void OnDisabled() override {
        _onLanded = {};
    }  // nobody sees it land: its counter has all of it when it is back
    void Land();

    std::function<void()> _onLanded;
};

}  // namespace Orvanta
