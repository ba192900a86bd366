#pragma once

#include "lobby/world/cards/MapSlotData.h"
#include "screens/Widgets.h"

// What a player can do with a map of the browser. If it can't be done, it says so.
namespace Orvanta::MapActions {

void Play(
    const MapSlotData& map);  // alone against the clock if that is what the map is for, else against bots
void PlayOfficially(const MapSlotData& map);      // against the clock, on a server that vouches for the time
void PlayDailyPuzzle(const MapSlotData& puzzle);  // for a life
void PlaySingleWithBot(const MapSlotData& map);
void PlayRandomMap();
void Host(const MapSlotData& map);  // offers it to the player's party, which then runs there
bool CanPlay();                     // alone; nobody does in a party
// All who show it hear of the new account. Meanwhile the button can't be pressed again.
void ChangeFavorite(const MapSlotData& map, const Button& button);

}  // namespace Orvanta::MapActions
