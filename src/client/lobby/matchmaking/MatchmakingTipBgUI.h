#pragma once

#include "lobby/matchmaking/TurningTip.h"

namespace Orvanta {

// Whom one may meet in the race.
class MatchmakingTipBgUI final : public TurningTip {
    void OnCreated() override;
    void ShowNext() override;

    std::vector<std::string> _bgTipSprites;
    size_t _tipIndex = 0;

    Image _bgTipImg;
    BIND(_bgTipImg)
};

}  // namespace Orvanta
