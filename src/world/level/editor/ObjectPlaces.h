#pragma once

#include <functional>

#include "level/editor/EditorRules.h"

namespace Orvanta {

// The steps of placing an object, for functions that edit the map.

// Checks whether an object can cover `area`. It can't cover starts and goals. It can cover rails, but its own
// cell, `origin`, can't be the one where a rail begins. `mover` is the current cell of the object if it is
// already on the map, since it can overlap itself.
EditResult CheckPlace(
    const EditedMap& map, const CellArea& area, Vector2Int origin, std::optional<Vector2Int> mover = {});
// Removes what the object will cover. Objects that ride a rail are only removed from the object's own cell.
void MakeRoom(EditedMap& map, const PlacedObject& object);
// Places the object and removes what it covers. In the middle of a rail, the object rides the rail. Call
// CheckPlace first.
void PlaceObject(EditedMap& map, PlacedObject object, Vector2Int cell);

// Updates the order of the checkpoints, the start and the links after objects have moved. `newCellOf` returns
// the new cell for an old one.
void UpdateObjectCells(EditedMap& map, const std::function<Vector2Int(Vector2Int)>& newCellOf);

}  // namespace Orvanta
