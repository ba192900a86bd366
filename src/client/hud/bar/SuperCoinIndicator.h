#pragma once

#include "match/hud/HudEvents.h"
#include "screens/Screen.h"

namespace Orvanta {

// Shows how many of a stage's super coins the player has found.
class SuperCoinIndicator final : public View, Listener<SuperCoinEvent> {
    void OnCreated() override { StartListening(); }
    void OnEvent(const SuperCoinEvent& event) override;

    Widget _coins;
    std::vector<Widget> _layerCoins;
    BIND(_coins, _layerCoins)
};

}  // namespace Orvanta
