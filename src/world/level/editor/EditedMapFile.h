#pragma once

#include "level/editor/EditedMap.h"

namespace Orvanta {

// A map as its file has it, ready to be built on. Throws a MalformedMap where two things stand on one cell.
EditedMap LoadLevelFromData(const UserLevelData& levelData);

// Throws a MalformedMap if the game has no such theme, ground or mode.
void CheckTheme(const EditedMap& map);

// The record of what is built so far, without its names. Its cells are counted from `tileCenter`.
UserLevelData GetUserLevelDataSaved(const EditedMap& map, Vector2Int tileCenter = {});

// The middle of all that stands in it. Saved from there, a map opens around the origin again.
Vector2Int GetMapCenter(const EditedMap& map);

}  // namespace Orvanta
