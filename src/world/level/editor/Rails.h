#pragma once

#include "level/editor/ObjectPlacement.h"

namespace Orvanta {

// Rails, for functions that edit the map. What players can do with rails is in ObjectPlacement.h.

Vector2Int CenterOfRail(const PlacedObject& rail);
// Like GetAreaOf, but a rail covers all cells from its beginning to its end.
CellArea GetAreaWithWholeRail(const PlacedObject& object);
// Returns the cell where the rail with this center begins.
std::optional<Vector2Int> FindRailByCenter(const EditedMap& map, Vector2Int center);
bool CanRide(InteractionType type);
// Returns the cell on which the object is placed if the player chooses `cell`. If an object with a Length,
// such as a platform or belt, would lie on or across a rail there, this is the middle of the rail, so that
// the object rides it.
Vector2Int SnapToRail(const EditedMap& map, const PlacedObject& object, Vector2Int cell);
// Ends the ride of the object on the cell if no rail has its middle there any more.
void EndRideWithoutRail(EditedMap& map, Vector2Int cell);
// Moves a rail together with the object that rides it.
EditResult MoveRail(EditedMap& map, Vector2Int from, Vector2Int to);
// Changes the speed of all rails in the track to that of the rail on `cell`.
void ApplyAdjacentRailMode(EditedMap& map, Vector2Int cell);

}  // namespace Orvanta
