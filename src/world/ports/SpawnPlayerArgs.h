#pragma once

#include "network/NetworkText.h"
#include "network/NetworkValue.h"

namespace Orvanta {

// What a player's own game says of him, and as whom he wants to run.
struct SpawnPlayerArgs {
    NetworkText<32> PlayerName;  // empty: that of his hero
    float Mmr = 0;
    NetworkBool Ranked;
    int32_t HeroID = 0;  // 0 is the first playable one
    int32_t HeroLevel = 1;
    int32_t SkinID = 0;
    int32_t MasteryLevel = 1;
    float MasteryExp = 0;
    NetworkBool HasBattlePass;
};

}  // namespace Orvanta
