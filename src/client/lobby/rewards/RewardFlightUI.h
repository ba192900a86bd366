#pragma once

#include "lobby/rewards/RewardSlotData.h"
#include "screens/Screen.h"

namespace Orvanta {

// What the player has won, on its way to where it is found from now on.
class RewardFlightUI final : public View {
public:
    // What is counted on the screen flies to its counter, other things to the button that leads to them.
    static void Fly(const RewardSlotData& reward, const Widget& from);

private:
    Image _icon;
    BIND(_icon)
};

}  // namespace Orvanta
