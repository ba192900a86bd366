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

Shape Shape::Box(Point centre, Point toSide, Point toNextSide) {
    toSide = WithoutRoundingErrors(toSide);
    toNextSide = WithoutRoundingErrors(toNextSide);
    const bool isAxisAligned = (toSide.x == 0 || toSide.y == 0) && (toNextSide.x == 0 || toNextSide.y == 0);
    if (isAxisAligned) {
        const double halfWidth = std::abs(toSide.x) + std::abs(toNextSide.x);
        const double halfHeight = std::abs(toSide.y) + std::abs(toNextSide.y);
        return Box(centre, {halfWidth, halfHeight});
    }
    const bool isLine = Cross(toSide, toNextSide) == 0;  // the two vectors are parallel
    if (isLine) {
        const bool hasSameDirection = Dot(toSide, toNextSide) >= 0;
        const Point toEnd = hasSameDirection ? toSide + toNextSide : toSide - toNextSide;
        return Capsule(centre, toEnd, 0);
    }
    const bool isClockwise = Cross(toSide, toNextSide) < 0;
    if (isClockwise) toNextSide = -toNextSide;  // this leads to the opposite side
    return Polygon({centre - toSide - toNextSide, centre + toSide - toNextSide, centre + toSide + toNextSide,
        centre - toSide + toNextSide});
}

Shape Shape::Triangle(Point a, Point b, Point c) {
    const double doubledArea = Cross(b - a, c - a);  // negative if the corners are in clockwise order
    Shape triangle = doubledArea < 0 ? Polygon({a, c, b}) : Polygon({a, b, c});
    // The sides of a triangle without an area have no valid normals. So remove the corners, which leaves the
    // triangle's bounding box as the shape.
    if (doubledArea == 0) triangle.cornerCount = 0;
    return triangle;
}

Shape Shape::Capsule(Point centre, Point end, double radius) {
    end = WithoutRoundingErrors(end);
    const bool isAxisAligned = end.x == 0 || end.y == 0;
    if (!isAxisAligned) return Polygon({centre - end, centre + end}, radius);
    Shape capsule = Box(centre, {std::abs(end.x), std::abs(end.y)});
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
