#pragma once

#include "match/NetworkRoomInfo.h"
#include "tasks/Task.h"

namespace commons {
class MapEntry;
}

namespace Orvanta {

NetworkRoomInfo RoomInfoFor(MatchType match, const commons::MapEntry& map);

// Plays a solo run on a map from the backend. If the run costs a life, the player has to confirm that first.
// Can be called in the lobby or while a result is shown. Done when the player is back in the lobby. Throws if
// the run can't begin.
Task<> PlayAlone(MatchType match, commons::MapEntry map);

// Plays a time attack on a random map of another player. The result screen offers the next random map.
Task<> PlayRandomMap();

// Repeats the latest run that PlayAlone or PlayRandomMap has started.
Task<> PlayAgain();

// Plays a map from the backend against bots. The backend isn't told about the run.
Task<> PlayWithBots(commons::MapEntry map);

// Returns the map that was set last, with its records from before the run. PlayAlone and PlayRandomMap set
// the map of their run.
const commons::MapEntry& MapOfLatestRun();
// Must be called before other runs if their result screen should show the map's records.
void SetMapOfLatestRun(const commons::MapEntry& map);

}  // namespace Orvanta
