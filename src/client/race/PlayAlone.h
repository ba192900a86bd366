#pragma once

#include "match/MatchType.h"
#include "tasks/Task.h"

namespace commons {
class MapEntry;
}

namespace Orvanta {

// A map that the backend offers, run alone: from the lobby, or straight on from a result. Done when the player is back in the
// lobby. An error says why the run can't begin; it begins only when `start` is done. After a random map, its board offers
// the next one.
Task<> PlayAlone(MatchType match, commons::MapEntry map, Task<> start = {}, bool isRandomMap = false);

Task<> PlayRandomMap();  // for a time attack, as the backend chooses

// A map against bots, of which the backend needn't know.
Task<> PlayWithBots(commons::MapEntry map);

// As it was when the latest of these runs began, with the records of that time.
const commons::MapEntry& LatestMap();

}  // namespace Orvanta
