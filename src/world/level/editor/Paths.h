#pragma once

#include "level/editor/EditedMap.h"

namespace Orvanta {

// Returns the cells that a moving platform passes in turn if it doesn't ride a rail. A platform without a
// path has only its own cell.
std::vector<Vector2Int> GetPath(const PlacedObject& platform);
void SetPath(EditedMap& map, Vector2Int platform, const std::vector<Vector2Int>& path);

}  // namespace Orvanta
