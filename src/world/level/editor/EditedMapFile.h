#pragma once

#include "level/editor/EditedMap.h"

namespace Orvanta {

// Converts the content of a map file to a map that can be edited. Throws MalformedMap if a tile has an
// unknown type, or if two pieces of ground, two decorations or two objects are on one cell. Only bot triggers
// can share a cell.
EditedMap LoadLevelFromData(const UserLevelData& levelData);

// Throws MalformedMap if the map's theme or mode doesn't exist, or if the theme lacks a style that the ground
// uses.
void RequireValidThemeAndMode(const EditedMap& map);

// Converts the map to the content of a map file, without the names of the map and its creator. The cell
// `tileCenter` becomes (0, 0).
UserLevelData GetUserLevelDataSaved(const EditedMap& map, Vector2Int tileCenter = {});

// Returns the cell in the middle of the map's content. If this cell is passed to GetUserLevelDataSaved, the
// saved content is centered around (0, 0).
Vector2Int GetMapCenter(const EditedMap& map);

}  // namespace Orvanta
