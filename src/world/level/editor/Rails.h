#pragma once

#include "level/editor/ObjectPlacement.h"

namespace Orvanta {

// Helper functions for rails. The functions with which players edit rails are in ObjectPlacement.h.

Vector2Int CenterOfRail(const PlacedObject& rail);
// Like GetAreaOf, but a rail covers all cells from its beginning to its end.
CellArea GetAreaWithWholeRail(const PlacedObject& object);
// Returns the cell where the rail with this center begins.
std::optional<Vector2Int> FindRailByCenter(const EditedMap& map, Vector2Int center);
bool CanRide(InteractionType type);
// Returns the cell on which the object is placed if the player chooses `cell`. This is `cell` itself, except
// for objects with a Length, such as platforms and belts: if they would lie on or across a rail, they are
// placed in its middle, so that they ride it.
Vector2Int SnapToRail(const EditedMap& map, const PlacedObject& object, Vector2Int cell);
// Ends the ride of the object on the cell if no rail has its middle there any more.
void EndRideWithoutRail(EditedMap& map, Vector2Int cell);
// Moves a rail together with the object that rides it.
EditResult MoveRail(EditedMap& map, Vector2Int from, Vector2Int to);
// Gives a whole track the speed of one of its rails, the one on `cell`.
void ApplyAdjacentRailMode(EditedMap& map, Vector2Int cell);

}  // namespace Orvanta
