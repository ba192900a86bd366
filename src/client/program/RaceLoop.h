#pragma once

#include "match/launch/PlayMatch.h"
#include "program/ClientServices.h"
#include "race/PlayRace.h"

namespace Orvanta {

// Plays one race after the other, as the program's options say. Doesn't show the lobby between two races.
class RaceLoop final {
public:
    explicit RaceLoop(const MatchChoice& choice);
    explicit RaceLoop(Task<> (&play)());  // only calls `play`, for example to open the test room
    ~RaceLoop() { *IsLobbySkipped = false; }

private:
    ClientServices _services;
};

}  // namespace Orvanta
