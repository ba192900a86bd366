#pragma once

#include <optional>
#include <vector>

#include "core/Vector.h"

namespace Orvanta {

// The area of a floor where runners can walk. Finds paths around the furniture. Points are measured in cells:
// x to the right, y away from the viewer.
class WalkSurface {
public:
    struct Area {
        Vector2 Middle, Size;
        bool Contains(Vector2 point, float margin) const;
    };

    WalkSurface() = default;
    WalkSurface(Vector2 floor, const std::vector<Area>& furniture);  // the floor's centre is (0, 0)

    std::optional<Vector2> Nearest(Vector2 point) const;  // null if no tile is free
    // Returns the corners of the path, the last of which is `to`. Empty if there is no path. Both ends must
    // be points where a runner can stand, such as those that Nearest returns.
    std::vector<Vector2> FindPath(Vector2 from, Vector2 to) const;

private:
    size_t TileAt(Vector2 point) const;
    Vector2 MiddleOf(size_t tile) const;
    bool IsFree(Vector2 point) const;
    bool IsClear(Vector2 from, Vector2 to) const;
    std::vector<size_t> StepsTo(size_t target) const;

    Vector2 _floor;
    size_t _columns = 0;
    std::vector<bool> _free;  // whether a runner can stand on each tile, row by row
};

}  // namespace Orvanta
