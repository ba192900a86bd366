/*
 * Converts a moving platform's path between the map cells that callers use and the offsets from
 * the platform's own cell that its save stores.
 */
#include "level/editor/Paths.h"

namespace Orvanta {

std::vector<Vector2Int> GetPath(const PlacedObject& platform) {
    const auto& save = std::get<UserMovingPlatformSave>(platform.Save);
    std::vector<Vector2Int> path;
    // A platform on (5, 3) with the node (2, 0) yields the cell (7, 3).
    for (const Vector2Int node : save.PathInfos) path.push_back(platform.Grid() + node);
    if (path.empty()) path.push_back(platform.Grid());
    return path;
}

void SetPath(EditedMap& map, Vector2Int platform, const std::vector<Vector2Int>& path) {
    const EditedMap::UndoStep undoStep(map);
    PlacedObject changed = *map.Find<PlacedObject>(platform);
    std::vector<Grid>& nodes = std::get<UserMovingPlatformSave>(changed.Save).PathInfos;
    nodes.clear();
    // GetPath returns just the platform's cell if there are no nodes, so that path is stored as
    // none.
    if (path != std::vector{platform})
        for (const Vector2Int cell : path) nodes.push_back({cell.x - platform.x, cell.y - platform.y});
    map.Set<PlacedObject>(platform, changed);
}

}  // namespace Orvanta
