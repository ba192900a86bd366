#pragma once

#include <optional>
#include <vector>

#include "core/Vector.h"

namespace Orvanta {

// The area of a floor where runners can walk. Finds paths around the furniture. Points are measured in cells
// from the middle of the floor: x to the right, y away from the viewer.
class WalkSurface {
public:
    struct Area {
        Vector2 Middle, Size;
        bool Contains(Vector2 point) const;
        // Returns the area with all edges moved outwards by `margin`, or inwards if it is negative.
        Area GrownBy(float margin) const { return {Middle, Size + Vector2{margin, margin} * 2}; }
    };

    WalkSurface() = default;
    WalkSurface(Vector2 floorSize, const std::vector<Area>& furniture);

    // Returns the point itself if a runner can stand there, or else the middle of the nearest free tile. Null
    // if no tile is free.
    std::optional<Vector2> NearestFreePoint(Vector2 point) const;
    // Returns the corners of the path. The last corner is `to`. Empty if there is no path. Both ends must be
    // points where a runner can stand, such as those that NearestFreePoint returns.
    std::vector<Vector2> FindPath(Vector2 from, Vector2 to) const;

private:
    // The floor is divided into square tiles. These functions refer to a tile by its index in
    // _isTileFree.
    size_t TileAt(Vector2 point) const;
    Vector2 MiddleOf(size_t tile) const;
    bool IsFree(Vector2 point) const;
    bool IsStraightPathFree(Vector2 from, Vector2 to) const;
    std::vector<size_t> NextTilesTowards(size_t targetTile) const;
    std::vector<Vector2> CornersOf(const std::vector<Vector2>& path) const;

    Vector2 _floorSize;
    size_t _columnCount = 0;
    std::vector<bool> _isTileFree;  // whether a runner can stand on each tile, row by row
};

}  // namespace Orvanta
