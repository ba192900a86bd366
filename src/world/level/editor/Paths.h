#pragma once

#include "level/editor/EditedMap.h"

namespace Orvanta {

// Returns the cells of a moving platform's path, or the platform's own cell if it has no path. The path has
// no effect while the platform rides a rail.
std::vector<Vector2Int> GetPath(const PlacedObject& platform);
void SetPath(EditedMap& map, Vector2Int platform, const std::vector<Vector2Int>& path);

}  // namespace Orvanta
