#pragma once

#include "network/PlayerRef.h"

namespace Orvanta {

// What a match has brought a player.
struct GameResultResponse {
    Orvanta::PlayerRef PlayerRef;
    int32_t Gold = 0;
    float Mmr = 0;  // the change
    float Exp = 0;
    int32_t Mastery = 0;
    int32_t PassPoint = 0;
    int32_t HeroMaterial = 0;
};

}  // namespace Orvanta
