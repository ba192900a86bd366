#pragma once

#include "level/editor/EditorRules.h"

namespace Orvanta {

// A fan blows either at intervals, or when something enters its trigger area. The fan refers to the area by
// the area's number.

// Returns the lowest number that a new area can have and that is at least `minNumber`.
int GetFreeTriggerNumber(const EditedMap& map, int minNumber = 1);
// Returns the cell that identifies a trigger area which covers `cell`.
std::optional<Vector2Int> FindTriggerArea(const EditedMap& map, Vector2Int cell);
// Returns the cell of the trigger area that sets off the fan, if there is one.
std::optional<Vector2Int> GetTriggerOf(const EditedMap& map, Vector2Int fanCell);

void ConnectAreaToFan(EditedMap& map, Vector2Int areaCell, Vector2Int fanCell);
void ClearTrigger(EditedMap& map, Vector2Int fanCell);  // the fan blows at intervals again
// If no trigger area has this number any more, makes the fans that refer to it blow at intervals again.
void DisconnectFansIfAreaIsGone(EditedMap& map, int triggerNumber);
// Makes `fan`, which needn't be on the map, blow at intervals if its trigger area no longer exists.
void DisconnectFanIfAreaIsGone(const EditedMap& map, UserWindmillSave& fan);

}  // namespace Orvanta
