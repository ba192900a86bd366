#pragma once

#include "level/editor/EditorRules.h"

namespace Orvanta {

// All that stands in a rectangle, but for the start and the goal. Objects and decorations belong to it by their own cell.
bool HasGroup(const EditedMap& map, const CellArea& area);

// Moves or copies it by so many cells. What lies where it comes makes room. Links go along, and are copied if both ends are.
EditResult MoveGroup(EditedMap& map, const CellArea& area, Vector2Int way, bool isCopy);

}  // namespace Orvanta
