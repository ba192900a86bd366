#pragma once

#include "core/Color.h"
#include "core/Vector.h"
#include "show/Drawn.h"

namespace Orvanta {

// Draws a round tube through any number of points, such as a rope, a beam or a rail.
class Line final : public Drawn<Line> {
public:
    std::vector<Vector3> Points;  // in the world, or in the object's local space if PointsMoveWithObject
    bool PointsMoveWithObject = false;
    float Width = 0.1f;
    float EndWidth = 0;  // of the line, or of each of its dashes; 0 means the same as Width
    Color Tint;
    float Glow = 0;  // from 0, lit like other objects, to 1, fully bright without light
    float Dash = 0;  // the length of each dash and each gap; 0 draws a solid line

private:
    TEMPLATE_FIELDS(Points, PointsMoveWithObject, Width, EndWidth, Tint, Glow, Dash)
};

}  // namespace Orvanta
