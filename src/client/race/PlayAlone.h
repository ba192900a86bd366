#pragma once

#include "match/NetworkRoomInfo.h"
#include "tasks/Task.h"

namespace commons {
class MapEntry;
}

namespace Orvanta {

NetworkRoomInfo RoomInfoFor(MatchType match, const commons::MapEntry& map);

// A map that the backend offers, run alone: from the lobby, or straight on from a result. Done when the player is back in the
// lobby. An error says why the run can't begin.
Task<> PlayAlone(MatchType match, commons::MapEntry map);

// A time attack of the world, whichever it is. Its result offers another one.
Task<> PlayRandomMap();

// The latest of these runs, once more.
Task<> PlayAgain();

// A map that the backend offers, against bots. It needn't know of that.
Task<> PlayWithBots(commons::MapEntry map);

// As it was when the latest run against the clock began, with the records of that time.
const commons::MapEntry& LatestMap();
void KeepAsLatest(const commons::MapEntry& map);  // of a run that begins elsewhere

}  // namespace Orvanta
