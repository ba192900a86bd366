#pragma once

#include <array>

#include "match/players/Participant.h"
#include "match/players/PlayerHero.h"

namespace Orvanta {

// With whom a match begins: one for each participant, as the authority has let him in.
struct PlayerInfoNetworkStruct {
    NetworkText<128> Uid;
    NetworkText<32> Nickname;
    float Mmr = 0;
    NetworkBool Ranked;
    int32_t BattlePassType = 0;  // above 0 he has a pass
    int32_t HeroId = 0;
    int32_t HeroLevel = 0;
    int32_t SkinId = 0;
    int32_t MasteryLevel = 0;
    PlayerRef HostModePlayerRef;  // his number; nobody's where only the uid tells who it is
    std::array<DeckItemNetworkStruct, Participant::DeckSize> DeckItems{};
    std::array<PlayerHero, 6> PlayerHeroes{};
};

}  // namespace Orvanta
