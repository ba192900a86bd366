#pragma once

#include <functional>

#include "level/editor/EditorRules.h"

namespace Orvanta {

// The steps by which every object comes to its place, for those who change the map.

// Whether it can come there: starts and goals make no room for others. Rails lie behind other things, but each cell is the
// beginning of but one. What moves is not in its own way.
EditResult CheckPlace(
    const EditedMap& map, const CellArea& area, Vector2Int origin, std::optional<Vector2Int> mover = {});
// What lies where the object will stand goes. Riders go only where it takes their cell.
void MakeRoom(EditedMap& map, const PlacedObject& object);
// Makes room, and lets it ride the rail on whose middle it comes to stand. The place has been checked.
void PutObject(EditedMap& map, PlacedObject object, Vector2Int cell);

// Those that stood on one cell are on another now: orders and links follow them.
void RenameObjects(EditedMap& map, const std::function<Vector2Int(Vector2Int)>& nowAt);

}  // namespace Orvanta
