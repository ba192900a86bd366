#pragma once

#include "level/editor/EditorRules.h"

namespace Orvanta {

// Fans can wait for somebody to come into a trigger area. They know it by its number.

int GetFreeTriggerNumber(const EditedMap& map);  // each area has one of its own
std::optional<Vector2Int> FindTriggerArea(const EditedMap& map, Vector2Int cell);  // that covers it
std::optional<Vector2Int> GetTriggerOf(const EditedMap& map, Vector2Int fan);

void SetTrigger(EditedMap& map, Vector2Int area, Vector2Int fan);
void ClearTrigger(EditedMap& map, Vector2Int fan);  // it blows by itself again
void FreeFansOf(EditedMap& map, int trigger);       // if no area has this number any more
void ForgetLostTrigger(const EditedMap& map, UserWindmillSave& fan);  // of settings for further fans

}  // namespace Orvanta
