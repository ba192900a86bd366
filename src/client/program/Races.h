#pragma once

#include "match/launch/PlayMatch.h"
#include "program/PlayerSeat.h"
#include "race/PlayRace.h"

namespace Orvanta {

// One race after the other, as the program's options want it. The player only passes through the lobby.
class Races final {
public:
    explicit Races(const MatchChoice& choice);
    explicit Races(Task<> (&instead)());  // something else that needs no account
    ~Races() { *PassesThroughLobby = false; }

private:
    PlayerSeat _seat;
};

}  // namespace Orvanta
