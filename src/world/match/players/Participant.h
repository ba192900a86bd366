#pragma once

#include <string>
#include <string_view>

#include "match/records/PlayerPlayData.h"
#include "network/NetworkBehaviour.h"
#include "network/NetworkText.h"
#include "network/ReplicatedArray.h"
#include "simulation/deck/DeckItem.h"

namespace Orvanta {

// Returns true for the Uid of a bot, such as "bot-Pro1-0".
inline bool IsBotUid(std::string_view uid) {
    return uid.starts_with("bot-");
}

// A participant of a match, replicated to all peers: a person (Player) or a bot (Bot). A participant stays in
// the session while its runners are spawned and despawned.
class Participant : public NetworkBehaviour {
public:
    static constexpr int DeckSize = 6;

    // --- identity and equipment

    // Identifies the player's account and device; see IsBotUid for bots. Empty on clients, because a client
    // that knew the id of another player could take that player's place in a race.
    std::string Uid;
    Replicated<NetworkText<32>> PlayerName{this, "PlayerName"};
    Replicated<Milli> Mmr{this, "Mmr"};
    Replicated<bool> Ranked{this, "Ranked"};
    Replicated<int> HeroID{this, "HeroID"};  // 0 if none is chosen yet
    Replicated<int> HeroLevel{this, "HeroLevel"};
    Replicated<int> SkinID{this, "SkinID"};
    Replicated<int> MasteryLevel{this, "MasteryLevel"};
    Replicated<Milli> MasteryExp{this, "MasteryExp"};
    ReplicatedArray<DeckItemNetworkStruct, DeckSize> DeckItems{this, "DeckItems"};

    // --- state in the match

    Replicated<int> Life{this, "Life"};           // lives that are left, including the current one
    Replicated<int> WinCount{this, "WinCount"};   // number of rounds won
    Replicated<bool> RoundWin{this, "RoundWin"};  // true if the participant won the last round
    Replicated<int> LastRank{this, "LastRank"};   // 0 before the first ranking
    Replicated<MilliVector3> LastPosition{this, "LastPosition"};  // where the last runner was despawned
    Replicated<Milli> Score{this, "Score"};  // seconds until the goal; in a crown chase, points
    Replicated<int> SuperCoin{this, "SuperCoin"};
    Replicated<bool> Ready{this, "Ready"};
    Replicated<int> DeathTime{this, "DeathTime"};       // the tick of the death; 0 while the runner is alive
    Replicated<double> AliveTime{this, "AliveTime"};    // seconds
    Replicated<double> Rtt{this, "Rtt"};                // milliseconds
    Replicated<bool> IsHardReset{this, "IsHardReset"};  // the next runner ignores save points

    PlayerPlayData PlayData;  // counted only on the authority

    PlayerRef GetPlayerRef() const { return _playerRef; }
    bool HasProfile() const { return !Uid.empty(); }  // false until the client has sent the player's profile
    virtual bool IsBot() const = 0;
    float SecondsInSession() const;  // the time since the participant joined
    void BeginMatch();               // resets what was achieved in the waiting room
    // Takes all of the participant's lives, so that the ranking treats the participant as if their last life
    // had ended now. Does nothing once the result is shown. Must be called on the authority, because the
    // order of deaths must be the same on all peers.
    void Eliminate();

protected:
    void Spawned() override;
    void Despawned() override;

private:
    PlayerRef _playerRef;
    int _joinTick = 0;
};

}  // namespace Orvanta
