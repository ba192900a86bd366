#pragma once

#include "network/NetworkText.h"
#include "network/NetworkValue.h"

namespace Orvanta {

// What a client sends to the authority about its player, including the hero that the player has chosen.
struct SpawnPlayerArgs {
    NetworkText<32> PlayerName;  // if empty, the name of the hero
    float Mmr = 0;
    NetworkBool Ranked;
    int32_t HeroID = 0;  // 0 for the first playable hero
    int32_t HeroLevel = 1;
    int32_t SkinID = 0;
    int32_t MasteryLevel = 1;
    float MasteryExp = 0;
    NetworkBool HasBattlePass;
};

}  // namespace Orvanta
