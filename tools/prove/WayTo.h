#pragma once

#include <utility>
#include <vector>

#include "core/Vector.h"

namespace Orvanta {

// How far it is from anywhere in the built level to one place, in cells, round its walls. Whether a runner can jump that way
// is for him to find out; what is solid now may open, so it is only much farther.
class WayTo {
public:
    struct Area {
        Vector2Int From, To;
        std::vector<std::pair<Vector2Int, Vector2Int>> Doors = {};  // who enters at the first is at the second
    };
    WayTo(Vector2 target, Area area);

    float From(Vector2 place) const;

private:
    int Index(Vector2 place) const;

    Area _area;
    int _width, _height;
    std::vector<float> _far;
};

}  // namespace Orvanta
