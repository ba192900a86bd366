#pragma once

#include <string>

#include "core/Vector.h"
#include "match/records/PlayerPlayData.h"
#include "network/PlayerRef.h"

namespace Orvanta {

class Participant;

// A copy of a participant's data. Results and rankings use such copies of all participants, because some may
// have left the match. The copy of a participant who has left is from that moment.
struct InactivePlayer {
    Orvanta::PlayerRef PlayerRef;
    std::string Uid;  // empty on clients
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
