#pragma once

#include "level/editor/EditedMap.h"

namespace Orvanta {

// The cells that a moving platform passes while it hangs on no rail, in their order. Where it stands, if it has no others.
std::vector<Vector2Int> GetPath(const PlacedObject& platform);
void SetPath(EditedMap& map, Vector2Int platform, const std::vector<Vector2Int>& path);

}  // namespace Orvanta
