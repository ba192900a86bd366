#include "collision/geometry/Shape.h"

#include <algorithm>

namespace Orvanta::Geometry {

namespace {

// Rotations consist of 32-bit floats. So a coordinate that should be 0 can have a small error, up to this
// fraction of the other coordinate.
constexpr double RoundingError = 1e-6;

Point WithoutRoundingErrors(Point vector) {
    if (std::abs(vector.x) < RoundingError * std::abs(vector.y)) vector.x = 0;
    if (std::abs(vector.y) < RoundingError * std::abs(vector.x)) vector.y = 0;
    return vector;
}

// The corners must be in counter-clockwise order.
Shape Polygon(std::initializer_list<Point> corners, double radius = 0) {
    Shape shape;
    shape.radius = radius;
    shape.cornerCount = int(corners.size());
    std::copy(corners.begin(), corners.end(), shape.corners.begin());
    shape.coreBounds = {shape.corners[0], shape.corners[0]};
    for (const Point& corner : corners) shape.coreBounds = shape.coreBounds.Union({corner, corner});
    return shape;
}

}  // namespace

Shape Shape::Box(Point centre, Point centreToSide, Point centreToNextSide) {
    centreToSide = WithoutRoundingErrors(centreToSide);
    centreToNextSide = WithoutRoundingErrors(centreToNextSide);
    const bool isAxisAligned =
        (centreToSide.x == 0 || centreToSide.y == 0) && (centreToNextSide.x == 0 || centreToNextSide.y == 0);
    if (isAxisAligned) {
        const double halfWidth = std::abs(centreToSide.x) + std::abs(centreToNextSide.x);
        const double halfHeight = std::abs(centreToSide.y) + std::abs(centreToNextSide.y);
        return Box(centre, {halfWidth, halfHeight});
    }
    const bool isLine = Cross(centreToSide, centreToNextSide) == 0;  // a turned box, seen edge-on
    if (isLine) {
        const bool hasSameDirection = Dot(centreToSide, centreToNextSide) >= 0;
        const Point centreToEnd =
            hasSameDirection ? centreToSide + centreToNextSide : centreToSide - centreToNextSide;
        return Capsule(centre, centreToEnd, 0);
    }
    const bool isClockwise = Cross(centreToSide, centreToNextSide) < 0;
    if (isClockwise) centreToNextSide = -centreToNextSide;  // the same box, now counter-clockwise
    return Polygon({centre - centreToSide - centreToNextSide, centre + centreToSide - centreToNextSide,
        centre + centreToSide + centreToNextSide, centre - centreToSide + centreToNextSide});
}

Shape Shape::Triangle(Point a, Point b, Point c) {
    const double doubledArea = Cross(b - a, c - a);  // negative if the corners are in clockwise order
    Shape triangle = doubledArea < 0 ? Polygon({a, c, b}) : Polygon({a, b, c});
    // A triangle without an area isn't a valid polygon. So remove the corners, which leaves the triangle's
    // bounding box as the shape. For a slanted line, this box is too large, but it is valid.
    if (doubledArea == 0) triangle.cornerCount = 0;
    return triangle;
}

Shape Shape::Capsule(Point centre, Point centreToEnd, double radius) {
    centreToEnd = WithoutRoundingErrors(centreToEnd);
    const bool isAxisAligned = centreToEnd.x == 0 || centreToEnd.y == 0;
    if (!isAxisAligned) return Polygon({centre - centreToEnd, centre + centreToEnd}, radius);
    Shape capsule = Box(centre, {std::abs(centreToEnd.x), std::abs(centreToEnd.y)});
    capsule.radius = radius;
    return capsule;
}

Shape Shape::Moved(Point displacement) const {
    Shape moved = *this;
    moved.coreBounds = {coreBounds.min + displacement, coreBounds.max + displacement};
    for (Point& corner : moved.corners) corner += displacement;
    return moved;
}

bool Shape::IsFinite() const {
    // The sum is infinite or not a number if one of its terms is.
    const auto& [min, max] = coreBounds;
    const double sum = min.x + min.y + max.x + max.y + radius;
    return std::isfinite(sum);
}

}  // namespace Orvanta::Geometry
