#pragma once

#include "lobby/world/cards/MapSlotData.h"
#include "tasks/Task.h"

namespace Orvanta {

enum class LevelListType {
    Featured,
    New,  // published maps of any age
    Official,
    MyLevels,
};

// Posted when the lists have changed or have begun to load.
struct LevelDataEvent {};

// The lists of maps that the screens derived from MapBrowserUI show. The lists are kept in memory when a
// screen closes.
namespace LevelDataContainer {

const MapList& LevelSlotList(LevelListType type);
bool IsLoading();

// Requests those lists that are still empty from the backend. If that fails, a popup says so, and all lists
// are filled with the maps on this device.
Task<> Build();
void BuildWithStoredData();  // fills the lists with the maps on this device

void ClearAllLevelList();  // the next Build requests all lists again
void ClearMyLevelList();

// Searches the backend's maps by name. Also finds maps that come with the game and the player's own maps, if
// their title begins with `mapName`.
Task<MapList> SearchMap(std::string mapName);

}  // namespace LevelDataContainer

}  // namespace Orvanta
