#pragma once

#include <string>

#include "core/GameInstance.h"
#include "match/launch/PlayMatch.h"

namespace Orvanta {

// Plays a race. Done when the player is back in the lobby, or at the title. Throws if the race can't begin.
// Can also be called while the result of the last race is shown.
Task<> PlayRace(MatchChoice choice);
bool IsRaceOn();  // true from the call of PlayRace until its task is done

// Posted when the player starts a race, before it loads.
struct RaceChosenEvent {
    MatchType Match;
    std::string MapDocId;
};

// True while a RaceLoop exists, which plays one race after the other. Each race still ends in the lobby's
// scene, but this scene then shows no screens.
inline PerGameInstance<bool> IsLobbySkipped;

}  // namespace Orvanta
