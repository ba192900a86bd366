#pragma once

#include "lobby/rewards/RewardSlotData.h"
#include "screens/Screen.h"

namespace Orvanta {

// The icon of a reward that flies to the place in the lobby where the player finds it from now on.
class RewardFlightUI final : public View {
public:
    // Starts the flight at the middle of `from`. A currency flies to its counter. Other rewards, such as
    // cards, fly to the lobby's button that leads to them.
    static void Fly(const RewardSlotData& reward, const Widget& from);

private:
    static void FlyToButton(const ContentDetailData& content, const Widget& from, const Widget& button);

    Image _icon;
    BIND(_icon)
};

}  // namespace Orvanta
