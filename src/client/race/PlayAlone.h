#pragma once

#include "match/NetworkRoomInfo.h"
#include "tasks/Task.h"

namespace commons {
class MapEntry;
}

namespace Orvanta {

NetworkRoomInfo RoomInfoFor(MatchType match, const commons::MapEntry& map);

// Plays a map from the backend alone. Can be called in the lobby or while a result is shown. Done when the
// player is back in the lobby. Throws if the run can't begin.
Task<> PlayAlone(MatchType match, commons::MapEntry map);

// Plays a time attack on a random map of another player. The result screen offers the next random map.
Task<> PlayRandomMap();

// Repeats the latest run that PlayAlone or PlayRandomMap has started.
Task<> PlayAgain();

// Plays a map from the backend against bots. The backend isn't told about the run.
Task<> PlayWithBots(commons::MapEntry map);

// Returns the map of the player's latest solo run, time attack or race with a party. Contains the map's
// records from before that run.
const commons::MapEntry& MapOfLatestRun();
void SetMapOfLatestRun(const commons::MapEntry& map);  // call this if another function starts such a run

}  // namespace Orvanta
