#pragma once

#include <algorithm>
#include <array>
#include <cmath>
#include <limits>

#include "core/Vector.h"

namespace Orvanta::Geometry {

// A point or vector in the x-y plane. It consists of doubles because collision needs a precision of
// millionths of a unit, which floats don't have at the far end of a level.
struct Point {
    double x = 0, y = 0;

    constexpr Point() = default;
    constexpr Point(double x, double y) : x(x), y(y) {}
    constexpr Point(Vector3 v) : x(v.x), y(v.y) {}

    constexpr Point operator-() const { return {-x, -y}; }
    constexpr Point& operator+=(Point o) { return x += o.x, y += o.y, *this; }
    constexpr Point& operator-=(Point o) { return x -= o.x, y -= o.y, *this; }
    friend constexpr Point operator+(Point a, Point b) { return a += b; }
    friend constexpr Point operator-(Point a, Point b) { return a -= b; }
    friend constexpr Point operator*(Point a, double f) { return {a.x * f, a.y * f}; }
    friend constexpr bool operator==(Point, Point) = default;

    double Length() const { return std::sqrt(x * x + y * y); }
    Vector3 ToVector() const { return {float(x), float(y)}; }
};

inline constexpr Point Right{1, 0}, Up{0, 1}, Left{-1, 0}, Down{0, -1};

constexpr double Dot(Point a, Point b) {
    return a.x * b.x + a.y * b.y;
}
constexpr double Cross(Point a, Point b) {
    return a.x * b.y - a.y * b.x;
}

// Two shapes whose distance or overlap is smaller than this only touch each other. Without this tolerance,
// rounding errors could make objects in neighbouring cells of the level overlap.
inline constexpr double TouchTolerance = 1e-4;

struct Area {
    Point min, max;

    constexpr Area Grown(double margin) const {
        return {{min.x - margin, min.y - margin}, {max.x + margin, max.y + margin}};
    }
    constexpr Area Shrunk(double margin) const { return Grown(-margin); }
    // Returns the bounding box of all that this area covers while it moves along the path.
    constexpr Area Swept(Point path) const {
        return {{min.x + std::min(path.x, 0.), min.y + std::min(path.y, 0.)},
            {max.x + std::max(path.x, 0.), max.y + std::max(path.y, 0.)}};
    }
    constexpr Area Union(const Area& o) const {
        return {{std::min(min.x, o.min.x), std::min(min.y, o.min.y)},
            {std::max(max.x, o.max.x), std::max(max.y, o.max.y)}};
    }
    constexpr bool Overlaps(const Area& o) const {
        return min.x <= o.max.x && o.min.x <= max.x && min.y <= o.max.y && o.min.y <= max.y;
    }
    constexpr Point Centre() const { return (min + max) * 0.5; }
};

// A convex shape: a core, and everything that is closer to the core than the radius. The core of a circle is
// a point, that of a capsule a line. If the core is a point, an axis-aligned line or an axis-aligned box,
// `coreBounds` describes it completely, and cornerCount is 0. Otherwise, `corners` has the core's corners, or
// the two ends of the line.
struct Shape {
    Area coreBounds;
    double radius = 0;
    int cornerCount = 0;
    std::array<Point, 4> corners;  // counter-clockwise

    static Shape SinglePoint(Point position) { return {{position, position}}; }
    static Shape Circle(Point centre, double radius) { return {{centre, centre}, radius}; }
    // An axis-aligned box.
    static Shape Box(Point centre, Point halfExtents) {
        return {{centre - halfExtents, centre + halfExtents}};
    }
    // A box or parallelogram. The vectors lead from the centre to the middles of two adjacent sides.
    static Shape Box(Point centre, Point centreToSide, Point centreToNextSide);
    static Shape Triangle(Point a, Point b, Point c);
    // `centreToEnd` leads from the centre to one end of the capsule's core, which is a line.
    static Shape Capsule(Point centre, Point centreToEnd, double radius);

    Shape Moved(Point displacement) const;
    Area BoundingBox() const { return coreBounds.Grown(radius); }
    bool IsFinite() const;
};

}  // namespace Orvanta::Geometry
