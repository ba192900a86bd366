#pragma once

#include "lobby/world/cards/MapSlotData.h"
#include "screens/Widgets.h"

// What a player can do with a map in the lobby's lists of maps. If an action fails, a popup says so.
namespace Orvanta::MapActions {

// Starts a run against the clock if the map is a time attack, or else a race against bots.
void Play(const MapSlotData& map);
// Starts a run against the clock on a game server, which measures the time.
void PlayOnGameServer(const MapSlotData& map);
void PlayDailyPuzzle(const MapSlotData& puzzle);  // costs a life
void PlaySingleWithBot(const MapSlotData& map);
void PlayRandomMap();  // starts a run against the clock
// Creates a party if there is none, and selects the map for its next race.
void Host(const MapSlotData& map);
// Returns whether the player can start a run alone. Members of a party can't.
bool CanPlayAlone();
// Adds the map to the player's favourites or removes it. The button is disabled until the response has
// arrived.
void ChangeFavorite(const MapSlotData& map, const Button& button);

}  // namespace Orvanta::MapActions
