#pragma once

#include "core/Peer.h"
#include "match/launch/PlayMatch.h"
#include "race/PlayerSeat.h"

namespace Orvanta {

// Until the player is back in the lobby, or at the title where there is none. An error says why it can't begin. From a result
// he can go straight into the next one.
Task<> PlayRace(MatchChoice choice);
bool IsRaceOn();  // also on the way there and back

// One race after the other, as the program's options want it. The player only passes through the lobby.
class Races final {
public:
    explicit Races(const MatchChoice& choice);
    explicit Races(Task<> (&instead)());  // something else that needs no account
    ~Races() { *_areOn = false; }
    static bool AreOn() { return *_areOn; }

private:
    static inline const PerPeer<bool> _areOn;
    PlayerSeat _seat;
};

}  // namespace Orvanta
