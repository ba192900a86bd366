#pragma once

#include "core/Json.h"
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

// As the screens are handed it: {"player": 2, "gold": 12, "exp": 30, "mmr": -4, "mastery": 5, "passPoint": 1}. What is missing there
// is nobody's, or nothing.
Json ToRecord(const GameResultResponse& result);
GameResultResponse ResultOf(const Json& record);

}  // namespace Orvanta
