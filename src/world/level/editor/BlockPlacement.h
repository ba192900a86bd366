#pragma once

#include "level/editor/EditorRules.h"

namespace Orvanta {

// Returns the ground that a drag from one cell to another creates: a rectangle of blocks, a slope with the
// blocks that fill its triangle, a row of wire bars or a climbable wall. This ground has no styles until
// RepaintTargetCells chooses them.
Cells<Terrain> GetCellsOnArea(TileType type, Vector2Int start, Vector2Int end);

EditResult CheckBlockPlacement(const EditedMap& map, const Cells<Terrain>& cells);
// Places the ground that a drag from `start` to `end` creates. Blocks and slopes remove most objects that
// they cover, see ClearInteractionInfosByTiles.
EditResult ConfirmBlockPlacement(EditedMap& map, TileType type, Vector2Int start, Vector2Int end);

// Erases the ground, objects and decorations in an area, except for permanent objects (see IsPermanent).
void ConfirmEraser(EditedMap& map, Vector2Int start, Vector2Int end);

// --- for other functions that edit the map

// Removes the objects that are covered by the blocks and slopes in `cells`. Objects that ride a rail stay,
// and so do those that can share their cells with ground (InteractionTileType::Ignore). `area` is any area
// that contains all `cells`.
void ClearInteractionInfosByTiles(EditedMap& map, const Cells<Terrain>& cells, const CellArea& area);
// Erases the ground in the area.
void ClearBlockInfoBySize(EditedMap& map, const CellArea& area);
// Chooses the styles of the ground in the area, so that they fit the neighbours.
void RepaintTargetCells(EditedMap& map, const CellArea& area);

}  // namespace Orvanta
