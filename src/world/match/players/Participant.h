#pragma once

#include "match/records/PlayerPlayData.h"
#include "network/NetworkBehaviour.h"
#include "network/NetworkText.h"
#include "network/ReplicatedArray.h"
#include "simulation/deck/DeckItem.h"

namespace Orvanta {

// Whoever takes part in a match, a person (Player) or a bot (Bot), as all peers know them. They stay while their
// runners come and go.
class Participant : public NetworkBehaviour {
public:
    static constexpr int DeckSize = 6;

    // --- who they are, and what they bring
    // The account on the player's device; of bots "bot-Pro1-0". On the authority alone: who knew it could take
    // their place in a race.
    std::string Uid;
    Replicated<NetworkText<32>> PlayerName{this, "PlayerName"};
    Replicated<Milli> Mmr{this, "Mmr"};
    Replicated<bool> Ranked{this, "Ranked"};
    Replicated<int> HeroID{this, "HeroID"};  // 0 before the choice
    Replicated<int> HeroLevel{this, "HeroLevel"};
    Replicated<int> SkinID{this, "SkinID"};
    Replicated<int> MasteryLevel{this, "MasteryLevel"};
    Replicated<Milli> MasteryExp{this, "MasteryExp"};
    ReplicatedArray<DeckItemNetworkStruct, DeckSize> DeckItems{this, "DeckItems"};

    // --- how the match goes for them
    Replicated<int> Life{this, "Life"};  // how often the runner may still come back, and is in the race
    Replicated<int> WinCount{this, "WinCount"};                   // rounds
    Replicated<bool> RoundWin{this, "RoundWin"};                  // they won the latest
    Replicated<int> LastRank{this, "LastRank"};                   // 0 before the first ranking
    Replicated<MilliVector3> LastPosition{this, "LastPosition"};  // of the runner before this one
    Replicated<Milli> Score{this, "Score"};
    Replicated<int> SuperCoin{this, "SuperCoin"};
    Replicated<bool> Ready{this, "Ready"};
    Replicated<int> DeathTime{this, "DeathTime"};       // the tick; 0 while the runner lives
    Replicated<double> AliveTime{this, "AliveTime"};    // seconds
    Replicated<double> Rtt{this, "Rtt"};                // milliseconds
    Replicated<bool> IsHardReset{this, "IsHardReset"};  // comes back at the start, not at the save point

    PlayerPlayData PlayData;  // on the authority

    PlayerRef GetPlayerRef() const { return _playerRef; }
    bool IsKnown() const { return !Uid.empty(); }  // a person's game has told who they are
    virtual bool IsBot() const = 0;
    float SecondsHere() const;
    void BeginMatch();  // what was done in the room before it doesn't count
    // Before the result: from now on they stand like one who died at this moment for the last time. The authority says
    // so, as each peer hears of it at a moment of its own.
    void GiveUp();

protected:
    void Spawned() override;
    void Despawned() override;

private:
    PlayerRef _playerRef;
    int _cameAt = 0;  // the tick
};

}  // namespace Orvanta
