#pragma once

#include "level/editor/ObjectPlacement.h"

namespace Orvanta {

// Rails for those who change the map. What a player does with them is in ObjectPlacement.h.

Vector2Int CenterOfRail(const PlacedObject& rail);
CellArea GetWholeAreaOf(const PlacedObject& object);  // a rail's from its beginning to its end
std::optional<Vector2Int> FindRailByCenter(const EditedMap& map, Vector2Int center);
bool CanRide(InteractionType type);
// Where something of this kind comes to stand when it is put on a cell: platforms and belts that lie across a rail ride it.
Vector2Int SeatOnRail(const EditedMap& map, const PlacedObject& object, Vector2Int cell);
void EndRide(EditedMap& map, Vector2Int cell);  // of what stands there, if its rail is gone
EditResult MoveRail(EditedMap& map, Vector2Int from, Vector2Int to);  // with what rides it
// Rails that lead into each other are all as fast as this one.
void ApplyAdjacentRailMode(EditedMap& map, Vector2Int cell);

}  // namespace Orvanta
