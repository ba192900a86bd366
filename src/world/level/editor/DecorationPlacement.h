#pragma once

#include "level/editor/EditorRules.h"

namespace Orvanta {

// Functions that edit decorations. A decoration is identified by its lower left cell. When a decoration is
// placed or moved, it replaces all decorations that it overlaps.

// Returns the cell that identifies the decoration which covers `cell`.
std::optional<Vector2Int> GetDecorationOnGrid(const EditedMap& map, Vector2Int cell);
EditResult InstantiateDecorationById(EditedMap& map, int id, Vector2Int cell, float angle = 0);
EditResult MoveDecoration(EditedMap& map, Vector2Int from, Vector2Int to);
void RotateDecoration(EditedMap& map, Vector2Int cell);
void ClearDecorationBySize(EditedMap& map, const CellArea& area);

}  // namespace Orvanta
