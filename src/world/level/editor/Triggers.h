#pragma once

#include "level/editor/EditorRules.h"

namespace Orvanta {

// A fan can be started by a trigger area, instead of blowing at intervals. It refers to the area by a number.

int GetFreeTriggerNumber(const EditedMap& map);  // for a new area
// Returns the cell of a trigger area that covers this one.
std::optional<Vector2Int> FindTriggerArea(const EditedMap& map, Vector2Int cell);
std::optional<Vector2Int> GetTriggerOf(const EditedMap& map, Vector2Int fan);

void SetTrigger(EditedMap& map, Vector2Int area, Vector2Int fan);
void ClearTrigger(EditedMap& map, Vector2Int fan);  // the fan blows at intervals again
// Clears the trigger of all fans with this number if no area has it any more.
void ClearLostTriggers(EditedMap& map, int trigger);
// Clears the trigger in the settings for new fans if its area no longer exists.
void ClearTriggerIfLost(const EditedMap& map, UserWindmillSave& fan);

}  // namespace Orvanta
