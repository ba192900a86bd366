#pragma once

#include "core/Color.h"
#include "core/Vector.h"
#include "show/Drawn.h"

namespace Orvanta {

// A rope, a beam, a rail: a round band through any number of points.
class Line final : public Drawn<Line> {
public:
    std::vector<Vector3> Points;  // in the world, unless they move with the object
    bool PointsMoveWithObject = false;
    float Width = 0.1f;
    float EndWidth = 0;  // 0 is as wide as the start
    Color Tint;
    float Glow = 0;  // from 0, lit like everything else, to 1, a beam that shines by itself
    float Dash = 0;  // length of the pieces that it is cut into; 0 is whole

private:
    TEMPLATE_FIELDS(Points, PointsMoveWithObject, Width, EndWidth, Tint, Glow, Dash)
};

}  // namespace Orvanta
