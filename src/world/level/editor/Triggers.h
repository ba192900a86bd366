#pragma once

#include "level/editor/EditorRules.h"

namespace Orvanta {

// A fan can be started by a trigger area, instead of blowing at intervals. It refers to the area by a number.

int GetFreeTriggerNumber(const EditedMap& map);  // for a new area
// Returns the cell that identifies a trigger area which covers `cell`.
std::optional<Vector2Int> FindTriggerArea(const EditedMap& map, Vector2Int cell);
std::optional<Vector2Int> GetTriggerOf(const EditedMap& map, Vector2Int fan);

void SetTrigger(EditedMap& map, Vector2Int area, Vector2Int fan);
void ClearTrigger(EditedMap& map, Vector2Int fan);  // the fan blows at intervals again
// If no area has this number any more, lets the fans that refer to it blow at intervals again.
void ClearLostTriggers(EditedMap& map, int triggerNumber);
// Clears the trigger in the settings for new fans if its area no longer exists.
void ClearTriggerIfLost(const EditedMap& map, UserWindmillSave& fan);

}  // namespace Orvanta
