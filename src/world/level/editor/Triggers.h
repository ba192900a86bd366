#pragma once

#include "level/editor/EditorRules.h"

namespace Orvanta {

// A fan blows either at intervals, or when something enters its trigger area. The fan refers to the area by
// the area's number.

int GetFreeTriggerNumber(const EditedMap& map);  // for a new area
// Returns the cell that identifies a trigger area which covers `cell`.
std::optional<Vector2Int> FindTriggerArea(const EditedMap& map, Vector2Int cell);
std::optional<Vector2Int> GetTriggerOf(const EditedMap& map, Vector2Int fan);

void SetTrigger(EditedMap& map, Vector2Int area, Vector2Int fan);
void ClearTrigger(EditedMap& map, Vector2Int fan);  // the fan blows at intervals again
// If no area has this number any more, the fans that refer to the number blow at intervals again.
void ClearLostTriggers(EditedMap& map, int triggerNumber);
// Makes a fan that isn't placed yet blow at intervals if its trigger area no longer exists.
void ClearTriggerIfLost(const EditedMap& map, UserWindmillSave& fan);

}  // namespace Orvanta
