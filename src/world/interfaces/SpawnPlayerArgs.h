#pragma once

#include "network/NetworkText.h"
#include "network/NetworkValue.h"

namespace Orvanta {

// What a player's own game says of them, and as whom they want to run.
struct SpawnPlayerArgs {
    NetworkText<32> PlayerName;  // empty: that of the hero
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
