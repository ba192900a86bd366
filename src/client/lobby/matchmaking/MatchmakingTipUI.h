#pragma once

#include "lobby/matchmaking/ChangingTip.h"

namespace Orvanta {

// Shows random tips while the player waits.
class MatchmakingTipUI final : public ChangingTip {
    void ShowNext() override { _tipText.Set(GetRandomTip()); }
    static std::string GetRandomTip();

    Text _tipText;
    BIND(_tipText)
};

}  // namespace Orvanta
