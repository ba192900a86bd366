#pragma once

#include "lobby/world/cards/MapSlotData.h"
#include "tasks/Task.h"

namespace Orvanta {

enum class LevelListType { Featured, New, Official, MyLevels };

// The lists are others now, or new ones are on their way.
struct LevelDataEvent {};

// The maps that the browsers in this folder choose from. They stay from one visit to the next.
namespace LevelDataContainer {

const MapList& LevelSlotList(LevelListType type);
bool IsLoading();

// Asks the backend for all lists that are empty. If it doesn't answer, the player is told, and has what is on this device.
Task<> Build();
void BuildWithStoredData();

void ClearAllLevelList();  // so that the next Build asks for them
void ClearMyLevelList();

// By the beginning of their names, also those that nobody else can find yet.
Task<MapList> SearchMap(std::string mapName);

}  // namespace LevelDataContainer

}  // namespace Orvanta
