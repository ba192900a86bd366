#pragma once

#include "lobby/rewards/RewardSlotData.h"
#include "screens/Screen.h"

namespace Orvanta {

// An icon that flies to a button of the lobby, to show the player where to find a new reward.
class RewardFlightUI final : public View {
public:
    // Shows where the player finds the reward. If the reward is a currency, icons fly from the middle of
    // `from` to its counter. In the lobby, an icon also flies to the button that leads to the reward, if
    // there is one.
    static void Fly(const RewardSlotData& reward, const Widget& from);

private:
    static void FlyToButton(const ContentDetailData& content, const Widget& from, const Widget& button);

    Image _icon;
    BIND(_icon)
};

}  // namespace Orvanta
