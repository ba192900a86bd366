#pragma once

#include "level/editor/EditorRules.h"

namespace Orvanta {

// Scenery. Two decorations never share a cell: the newer one stays.

std::optional<Vector2Int> GetDecorationOnGrid(const EditedMap& map, Vector2Int cell);  // where it stands
EditResult InstantiateDecorationById(EditedMap& map, int id, Vector2Int cell, float angle = 0);
EditResult ReplaceDecoration(EditedMap& map, Vector2Int from, Vector2Int to);
void RotateDecoration(EditedMap& map, Vector2Int cell);
void ClearDecorationBySize(EditedMap& map, const CellArea& area);

}  // namespace Orvanta
