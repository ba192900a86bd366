#include "collision/geometry/Obstacle.h"

#include <algorithm>

namespace Orvanta::Geometry {

namespace {

constexpr double SpeedTolerance = 1e-12;  // smaller speeds are rounding errors
constexpr double DistanceTolerance = 1e-9;

// Returns a number from 0 to 4 that grows with the counter-clockwise angle between +x and the direction. It
// is cheaper than the angle itself.
double PseudoAngle(Point direction) {
    const double x = direction.x / (std::abs(direction.x) + std::abs(direction.y));
    return direction.y >= 0 ? 1 - x : 3 + x;
}

Shape Mirrored(const Shape& shape) {
    Shape mirrored = shape;
    mirrored.core = {-shape.core.max, -shape.core.min};
    for (int i = 0; i < shape.cornerCount; ++i) mirrored.corners[i] = -shape.corners[i];
    return mirrored;
}

}  // namespace

Obstacle::Sides::Sides(const Shape& shape) {
    const auto& [min, max] = shape.core;
    if (shape.cornerCount == 0) {
        const double width = max.x - min.x, height = max.y - min.y;
        each[0] = {{max.x, min.y}, {1, 0}, height};
        each[1] = {max, {0, 1}, width};
        each[2] = {{min.x, max.y}, {-1, 0}, height};
        each[3] = {min, {0, -1}, width};
        count = 4;
        return;
    }
    for (int i = 0; i < shape.cornerCount; ++i) {
        const Point from = shape.corners[i], to = shape.corners[(i + 1) % shape.cornerCount];
        Add(from, to);
        if (shape.cornerCount > 2) continue;
        const Point endNormal = each[count - 1].Along();
        each[count++] = {to, endNormal, 0};  // a line also has a side of no length at each end
    }
    const auto first = std::min_element(each.begin(), each.begin() + count,
        [](const Side& a, const Side& b) { return PseudoAngle(a.normal) < PseudoAngle(b.normal); });
    std::rotate(each.begin(), first, each.begin() + count);
}

void Obstacle::Sides::Add(Point from, Point to) {
    const Point side = to - from;
    const double length = side.Length();
    if (length > 0) each[count++] = {from, Point{side.y, -side.x} * (1 / length), length};
}

void Obstacle::AddSides(const Shape& target, const Shape& mover) {
    // The sides of a Minkowski sum are those of both polygons, sorted by their angles.
    const Sides targetSides(target), moverSides(Mirrored(mover));
    Point corner = targetSides.each[0].from + moverSides.each[0].from;
    for (int a = 0, b = 0; a < targetSides.count || b < moverSides.count;) {
        const bool targetIsNext =
            b == moverSides.count || (a < targetSides.count && PseudoAngle(targetSides.each[a].normal) <=
                                                                   PseudoAngle(moverSides.each[b].normal));
        Side side = targetIsNext ? targetSides.each[a++] : moverSides.each[b++];
        side.from = corner;
        corner += side.Along() * side.length;
        _sides.each[_sides.count++] = side;
    }
}

Obstacle::Nearest Obstacle::NearestOfBox(Point at) const {
    const auto& [min, max] = _core;
    const Point nearest{std::clamp(at.x, min.x, max.x), std::clamp(at.y, min.y, max.y)};
    const Point away = at - nearest;
    const bool isInside = away.x == 0 && away.y == 0;
    if (isInside) {
        Nearest wayOut{at, at.y - max.y, {0, 1}};  // up, unless another way is shorter
        if (min.x - at.x > wayOut.distance) wayOut = {at, min.x - at.x, {-1, 0}};
        if (at.x - max.x > wayOut.distance) wayOut = {at, at.x - max.x, {1, 0}};
        if (min.y - at.y > wayOut.distance) wayOut = {at, min.y - at.y, {0, -1}};
        return wayOut;
    }
    if (away.x == 0) return {nearest, std::abs(away.y), {0, away.y > 0 ? 1. : -1.}};
    if (away.y == 0) return {nearest, std::abs(away.x), {away.x > 0 ? 1. : -1., 0}};
    const double distance = away.Length();
    return {nearest, distance, away * (1 / distance)};
}

Obstacle::Nearest Obstacle::NearestOfSides(Point at) const {
    Nearest inside{at, -std::numeric_limits<double>::infinity(), {}};
    Nearest outside{at, std::numeric_limits<double>::infinity(), {}};
    for (int i = 0; i < _sides.count; ++i) {
        const Side& side = _sides.each[i];
        const Point away = at - side.from;
        const double height = Dot(away, side.normal);
        if (height > inside.distance) inside = {at, height, side.normal};
        const double along = std::clamp(Dot(away, side.Along()), 0., side.length);
        const Point nearest = side.from + side.Along() * along;
        const double distance = (at - nearest).Length();
        if (distance >= outside.distance) continue;
        const bool isAtCorner = along == 0 || along == side.length;
        const Point normal =
            isAtCorner && distance > DistanceTolerance ? (at - nearest) * (1 / distance) : side.normal;
        outside = {nearest, distance, normal};
    }
    return inside.distance <= 0 ? inside : outside;
}

Obstacle::Gap Obstacle::GapAt(Point moved) const {
    const Nearest nearest = NearestTo(moved);
    return {nearest.distance - _radius, nearest.normal};
}

void Obstacle::Interval::ClipToHalfPlane(double line, double speed, Point side) {
    if (speed > 0) {
        end = std::min(end, line / speed);
    } else if (speed == 0) {
        if (line < 0) end = -1;
    } else if (line / speed > begin) {
        begin = line / speed;
        normal = side;
    }
}

Obstacle::Interval Obstacle::IntervalBetweenSides(Point from, Point path, double reach) const {
    Interval interval;
    for (int i = 0; i < _sides.count; ++i) {
        const Side& side = _sides.each[i];
        interval.ClipToHalfPlane(
            reach - Dot(from - side.from, side.normal), Dot(path, side.normal), side.normal);
    }
    return interval;
}

Obstacle::Impact Obstacle::FindImpactWithin(
    const Interval& interval, Point from, Point path, double reach, double until) const {
    // The corners of the shape are round, so a path can be inside the lines of all sides and still miss the
    // shape near a corner. Check the distance to the shape as well.
    const Nearest nearest = NearestTo(from + path * std::max(interval.begin, 0.));
    if (nearest.distance <= reach + DistanceTolerance) {
        if (interval.begin >= 0) return {interval.begin, interval.normal};
        if (Dot(path, nearest.normal) >= -SpeedTolerance) return {};
        return {0, nearest.normal};
    }
    // Intersect the path with the circle around the nearest corner.
    const Point away = from - nearest.point;
    const double approach = -Dot(away, path);
    if (approach <= 0) return {};
    const double pathSquared = Dot(path, path);
    const double discriminant = approach * approach - pathSquared * (Dot(away, away) - reach * reach);
    if (discriminant < 0) return {};
    const double time = std::max((approach - std::sqrt(discriminant)) / pathSquared, 0.);
    if (time > until) return {};
    const Point at = away + path * time;
    return {time, at * (1 / at.Length())};
}

}  // namespace Orvanta::Geometry
