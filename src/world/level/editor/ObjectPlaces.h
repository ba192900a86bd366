#pragma once

#include <functional>

#include "level/editor/EditorRules.h"

namespace Orvanta {

// The steps of placing an object. The complete edits are in ObjectPlacement.h and GroupPlacement.h.

// Checks whether an object can be placed. `area` is what the object would cover, and `origin` is the cell
// that would identify it. Fails if the area leaves the map or overlaps a start or goal, or if a rail begins
// on `origin`. If the object is already on the map, pass its current cell as `ignoredObject`, so that the
// object isn't in its own way.
EditResult CheckPlace(const EditedMap& map, const CellArea& area, Vector2Int origin,
    std::optional<Vector2Int> ignoredObject = {});
// Removes the objects that `object` will cover, and the ground there if `object` can't share a cell with
// ground. Rails stay, and so do objects that ride them, unless such an object has the same cell as `object`.
void MakeRoom(EditedMap& map, const PlacedObject& object);
// Places the object and removes what it covers. If the cell is in the middle of a rail, objects that can
// ride are attached to the rail. Call CheckPlace before, since this function doesn't check the place.
void PlaceObject(EditedMap& map, PlacedObject object, Vector2Int cell);

// After objects have moved, updates the cells of the start, the checkpoints and the links in the map's setup.
// `newCellOf` returns the new cell for an old one.
void UpdateCellsInSetup(EditedMap& map, const std::function<Vector2Int(Vector2Int)>& newCellOf);

}  // namespace Orvanta
