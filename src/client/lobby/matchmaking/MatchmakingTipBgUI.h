#pragma once

#include "lobby/matchmaking/ChangingTip.h"

namespace Orvanta {

// Shows the pictures of the runners, in random order.
class MatchmakingTipBgUI final : public ChangingTip {
    void OnCreated() override;
    void ShowNext() override;

    std::vector<std::string> _bgTipSprites;
    size_t _tipIndex = 0;

    Image _bgTipImg;
    BIND(_bgTipImg)
};

}  // namespace Orvanta
