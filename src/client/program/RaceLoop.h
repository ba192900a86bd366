#pragma once

#include "match/launch/PlayMatch.h"
#include "program/ClientServices.h"
#include "race/PlayRace.h"

namespace Orvanta {

// One race after the other, as the program's options want it. The player only passes through the lobby.
class RaceLoop final {
public:
    explicit RaceLoop(const MatchChoice& choice);
    explicit RaceLoop(Task<> (&instead)());  // something else that needs no account
    ~RaceLoop() { *PassesThroughLobby = false; }

private:
    ClientServices _seat;
};

}  // namespace Orvanta
