#pragma once

#include "match/records/PlayerPlayData.h"
#include "network/NetworkBehaviour.h"
#include "network/NetworkText.h"
#include "network/ReplicatedArray.h"
#include "simulation/deck/DeckItem.h"

namespace Orvanta {

// Whoever takes part in a match, a person (Player) or a bot (Bot), as all peers know him. He stays while his
// runners come and go.
class Participant : public NetworkBehaviour {
public:
    static constexpr int DeckSize = 6;

    // --- who he is, and what he brings
    // His account on his device; of bots "bot-Pro1-0". On the authority alone: who knew it could take his place in a race.
    std::string Uid;
    Replicated<NetworkText<32>> PlayerName{this, "PlayerName"};
    Replicated<Milli> Mmr{this, "Mmr"};
    Replicated<bool> Ranked{this, "Ranked"};
    Replicated<int> HeroID{this, "HeroID"};  // 0 before he has chosen
    Replicated<int> HeroLevel{this, "HeroLevel"};
    Replicated<int> SkinID{this, "SkinID"};
    Replicated<int> MasteryLevel{this, "MasteryLevel"};
    Replicated<Milli> MasteryExp{this, "MasteryExp"};
    ReplicatedArray<DeckItemNetworkStruct, DeckSize> DeckItems{this, "DeckItems"};

    // --- how the match goes for him
    Replicated<int> Life{this, "Life"};  // how often his runner may still come back, and he is in the race
    Replicated<int> WinCount{this, "WinCount"};                   // rounds
    Replicated<bool> RoundWin{this, "RoundWin"};                  // the latest was his
    Replicated<int> LastRank{this, "LastRank"};                   // 0 before the first ranking
    Replicated<MilliVector3> LastPosition{this, "LastPosition"};  // of his runner before this one
    Replicated<Milli> Score{this, "Score"};
    Replicated<int> SuperCoin{this, "SuperCoin"};
    Replicated<bool> Ready{this, "Ready"};
    Replicated<int> DeathTime{this, "DeathTime"};       // the tick; 0 while his runner lives
    Replicated<double> AliveTime{this, "AliveTime"};    // seconds
    Replicated<double> Rtt{this, "Rtt"};                // milliseconds
    Replicated<bool> IsHardReset{this, "IsHardReset"};  // comes back at the start, not at his save point

    PlayerPlayData PlayData;  // on the authority

    PlayerRef GetPlayerRef() const { return _playerRef; }
    bool IsKnown() const { return !Uid.empty(); }  // a person's game has told who he is
    virtual bool IsBot() const = 0;
    float SecondsHere() const;
    void BeginMatch();  // what he has done in the room before it doesn't count
    // Before the result: from now on he stands like one who died at this moment for the last time. The authority says so,
    // as each peer hears of it at a moment of its own.
    void GiveUp();

protected:
    void Spawned() override;
    void Despawned() override;

private:
    PlayerRef _playerRef;
    int _cameAt = 0;  // the tick
};

}  // namespace Orvanta
