#pragma once

#include <string>

#include "core/GameInstance.h"
#include "match/launch/PlayMatch.h"

namespace Orvanta {

// Until the player is back in the lobby, or at the title where there is none. An error says why it can't begin. From a result
// the next race can follow at once.
Task<> PlayRace(MatchChoice choice);
bool IsRaceOn();  // also on the way there and back

// The player goes for one.
struct RaceChosenEvent {
    MatchType Match;
    std::string MapDocId;
};

// The player is here for one race after the other, and the lobby has nothing to show.
inline const PerGame<bool> PassesThroughLobby;

}  // namespace Orvanta
