#pragma once

#include <string>

#include "core/Vector.h"
#include "match/records/PlayerPlayData.h"
#include "network/PlayerRef.h"

namespace Orvanta {

class Participant;

// How a participant stood on leaving, or stands now. Results and rankings go by it, so that they also have those
// who are gone.
struct InactivePlayer {
    Orvanta::PlayerRef PlayerRef;
    std::string Uid;  // on the authority
    std::string PlayerName;
    float Mmr = 0;
    bool Ranked = false;
    int HeroID = 0, HeroLevel = 0, SkinID = 0, MasteryLevel = 0;
    int Life = 0, WinCount = 0, LastRank = 0;
    float Score = 0;
    bool RoundWin = false;
    int DeathTime = 0;
    double AliveTime = 0;
    PlayerPlayData PlayData;

    static InactivePlayer Of(const Participant& participant);
};

}  // namespace Orvanta
