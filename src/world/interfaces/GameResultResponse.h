#pragma once

#include "core/Json.h"
#include "network/PlayerRef.h"

namespace Orvanta {

// What a player has gained in a match.
struct GameResultResponse {
    Orvanta::PlayerRef PlayerRef;
    int32_t Gold = 0;
    float Mmr = 0;  // the change of the rating
    float Exp = 0;
    int32_t Mastery = 0;
    int32_t PassPoint = 0;
    int32_t HeroMaterial = 0;
};

// Convert a result to and from the JSON that screens receive: {"player": 2, "gold": 12, "exp": 30,
// "mmr": -4, "mastery": 5, "passPoint": 1}. HeroMaterial isn't passed. If "player" is missing, PlayerRef
// refers to no player. Missing amounts are 0.
Json ToScreenData(const GameResultResponse& result);
GameResultResponse ResultFromScreenData(const Json& record);

}  // namespace Orvanta
