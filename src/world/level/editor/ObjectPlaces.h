#pragma once

#include <functional>

#include "level/editor/EditorRules.h"

namespace Orvanta {

// The steps of placing an object, for functions that edit the map.

// Checks whether an object can be placed. `area` is what the object would cover, and `origin` is its own
// cell. Fails if a start or goal is in the area, or if a rail begins on `origin`. If the object is already on
// the map, pass its current cell as `ignoredObject`, so that the object isn't in its own way.
EditResult CheckPlace(const EditedMap& map, const CellArea& area, Vector2Int origin,
    std::optional<Vector2Int> ignoredObject = {});
// Removes what the object will cover. Objects that ride a rail stay, unless they are on the object's own
// cell.
void MakeRoom(EditedMap& map, const PlacedObject& object);
// Places the object and removes what it covers. In the middle of a rail, the object rides the rail. Call
// CheckPlace before, since this function doesn't check the place.
void PlaceObject(EditedMap& map, PlacedObject object, Vector2Int cell);

// Updates the order of the checkpoints, the start and the links after objects have moved. `newCellOf` returns
// the new cell for an old one.
void UpdateCellsInSetup(EditedMap& map, const std::function<Vector2Int(Vector2Int)>& newCellOf);

}  // namespace Orvanta
