#include "collision/geometry/Shape.h"

#include <algorithm>

namespace Orvanta::Geometry {

namespace {

// Rotations in 32-bit floats leave a small rounding error where a coordinate should be 0. This is its maximum
// size as a fraction of the other coordinate.
constexpr double RoundingError = 1e-6;

Point WithoutRoundingErrors(Point side) {
    if (std::abs(side.x) < RoundingError * std::abs(side.y)) side.x = 0;
    if (std::abs(side.y) < RoundingError * std::abs(side.x)) side.y = 0;
    return side;
}

Shape Polygon(std::initializer_list<Point> corners, double radius) {
    Shape shape;
    shape.radius = radius;
    shape.cornerCount = int(corners.size());
    std::copy(corners.begin(), corners.end(), shape.corners.begin());
    shape.core = {shape.corners[0], shape.corners[0]};
    for (const Point& corner : corners) {
        shape.core.min = {std::min(shape.core.min.x, corner.x), std::min(shape.core.min.y, corner.y)};
        shape.core.max = {std::max(shape.core.max.x, corner.x), std::max(shape.core.max.y, corner.y)};
    }
    return shape;
}

}  // namespace

Shape Shape::Box(Point centre, Point a, Point b) {
    a = WithoutRoundingErrors(a);
    b = WithoutRoundingErrors(b);
    if (Cross(a, b) < 0) b = -b;
    const bool upright = (a.x == 0 || a.y == 0) && (b.x == 0 || b.y == 0);
    if (upright) return Box(centre, {std::abs(a.x) + std::abs(b.x), std::abs(a.y) + std::abs(b.y)});
    if (Cross(a, b) == 0) return Capsule(centre, a + b, 0);
    return Polygon({centre - a - b, centre + a - b, centre + a + b, centre - a + b}, 0);
}

Shape Shape::Triangle(Point a, Point b, Point c) {
    const double area = Cross(b - a, c - a);
    Shape triangle = area < 0 ? Polygon({a, c, b}, 0) : Polygon({a, b, c}, 0);
    if (area == 0) triangle.cornerCount = 0;
    return triangle;
}

Shape Shape::Capsule(Point centre, Point half, double radius) {
    half = WithoutRoundingErrors(half);
    if (half.x != 0 && half.y != 0) return Polygon({centre - half, centre + half}, radius);
    Shape upright = Box(centre, {std::abs(half.x), std::abs(half.y)});
    upright.radius = radius;
    return upright;
}

Shape Shape::Moved(Point by) const {
    Shape moved = *this;
    moved.core = {core.min + by, core.max + by};
    for (Point& each : moved.corners) each += by;
    return moved;
}

bool Shape::IsFinite() const {
    const double sum = core.min.x + core.min.y + core.max.x + core.max.y + radius;
    return std::isfinite(sum);
}

}  // namespace Orvanta::Geometry
