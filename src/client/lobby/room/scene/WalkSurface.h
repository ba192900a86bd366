#pragma once

#include <optional>
#include <vector>

#include "core/Vector.h"

namespace Orvanta {

// Where one can walk on a floor, and the way around the furniture. In cells: x to the right, y away from the viewer.
class WalkSurface {
public:
    struct Area {
        Vector2 Middle, Size;
        bool Contains(Vector2 point, float margin) const;
    };

    WalkSurface() = default;
    WalkSurface(Vector2 floor, const std::vector<Area>& furniture);  // the floor's middle is (0, 0)

    std::optional<Vector2> Nearest(Vector2 point) const;  // none if there is nowhere to stand
    // The corners of the way, the last of which is `to`. Both ends are points that Nearest gives.
    std::vector<Vector2> Way(Vector2 from, Vector2 to) const;

private:
    size_t TileAt(Vector2 point) const;
    Vector2 MiddleOf(size_t tile) const;
    bool IsFree(Vector2 point) const;
    bool IsClear(Vector2 from, Vector2 to) const;
    std::vector<size_t> StepsTo(size_t target) const;

    Vector2 _floor;
    size_t _columns = 0;
    std::vector<bool> _free;  // row by row
};

}  // namespace Orvanta
