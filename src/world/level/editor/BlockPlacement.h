#pragma once

#include "level/editor/EditorRules.h"

namespace Orvanta {

// The ground that a drag from one cell to another makes: a rectangle, a slope with what is below it, a row of wire, a wall to
// climb. The styles come when it is built.
Cells<Terrain> GetCellsOnArea(TileType type, Vector2Int start, Vector2Int end);

EditResult CheckBlockPlacement(const EditedMap& map, const Cells<Terrain>& cells);
// Objects that it covers go, unless they ride a rail.
EditResult ConfirmBlockPlacement(EditedMap& map, TileType type, Vector2Int start, Vector2Int end);

// Ground, objects and decorations.
void ConfirmEraser(EditedMap& map, Vector2Int start, Vector2Int end);

// --- for whoever changes the ground directly

// Objects that take up room go where ground comes. Wires and walls to climb leave them there.
void ClearInteractionInfosByTiles(EditedMap& map, const Cells<Terrain>& cells, const CellArea& area);
void ClearBlockInfoBySize(EditedMap& map, const CellArea& area);
// Gives the ground there the styles that fit to its neighbours.
void RepaintTargetCells(EditedMap& map, const CellArea& area);

}  // namespace Orvanta
