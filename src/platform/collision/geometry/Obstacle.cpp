#include "collision/geometry/Obstacle.h"

#include <algorithm>

namespace Orvanta::Geometry {

namespace {

constexpr double Nothing = 1e-12;  // smaller speeds are rounding errors
constexpr double Rounding = 1e-9;

// Returns a number from 0 to 4 that grows with the counter-clockwise angle between +x and the direction. It
// is cheaper than the angle itself.
double Turn(Point direction) {
    const double x = direction.x / (std::abs(direction.x) + std::abs(direction.y));
    return direction.y >= 0 ? 1 - x : 3 + x;
}

Shape Mirrored(const Shape& shape) {
    Shape mirrored = shape;
    mirrored.core = {-shape.core.max, -shape.core.min};
    for (int i = 0; i < shape.corners; ++i) mirrored.corner[i] = -shape.corner[i];
    return mirrored;
}

}  // namespace

Obstacle::Sides::Sides(const Shape& shape) {
    const auto& [min, max] = shape.core;
    if (shape.corners == 0) {
        const double width = max.x - min.x, height = max.y - min.y;
        each[0] = {{max.x, min.y}, {1, 0}, height};
        each[1] = {max, {0, 1}, width};
        each[2] = {{min.x, max.y}, {-1, 0}, height};
        each[3] = {min, {0, -1}, width};
        count = 4;
        return;
    }
    for (int i = 0; i < shape.corners; ++i) {
        const Point from = shape.corner[i], to = shape.corner[(i + 1) % shape.corners];
        Add(from, to);
        if (shape.corners > 2) continue;
        const Point end = each[count - 1].Along();
        each[count++] = {to, end, 0};  // a line also has a side of no length at each end
    }
    const auto first = std::min_element(each.begin(), each.begin() + count,
        [](const Side& a, const Side& b) { return Turn(a.normal) < Turn(b.normal); });
    std::rotate(each.begin(), first, each.begin() + count);
}

void Obstacle::Sides::Add(Point from, Point to) {
    const Point way = to - from;
    const double length = way.Length();
    if (length > 0) each[count++] = {from, Point{way.y, -way.x} * (1 / length), length};
}

void Obstacle::AddSides(const Shape& target, const Shape& mover) {
    // The sides of a Minkowski sum are those of both polygons, sorted by their angles.
    const Sides ours(target), theirs(Mirrored(mover));
    Point corner = ours.each[0].from + theirs.each[0].from;
    for (int a = 0, b = 0; a < ours.count || b < theirs.count;) {
        const bool oursIsNext =
            b == theirs.count || (a < ours.count && Turn(ours.each[a].normal) <= Turn(theirs.each[b].normal));
        Side side = oursIsNext ? ours.each[a++] : theirs.each[b++];
        side.from = corner;
        corner += side.Along() * side.length;
        _sides.each[_sides.count++] = side;
    }
}

Obstacle::Nearest Obstacle::NearestTo(Point at) const {
    const auto& [min, max] = _core;
    if (_sides.count == 0) {
        const Point nearest{std::clamp(at.x, min.x, max.x), std::clamp(at.y, min.y, max.y)};
        const Point away = at - nearest;
        if (away.x == 0 && away.y == 0) {
            Nearest way{at, at.y - max.y, {0, 1}};  // up, unless another way out is shorter
            if (min.x - at.x > way.distance) way = {at, min.x - at.x, {-1, 0}};
            if (at.x - max.x > way.distance) way = {at, at.x - max.x, {1, 0}};
            if (min.y - at.y > way.distance) way = {at, min.y - at.y, {0, -1}};
            return way;
        }
        if (away.x == 0) return {nearest, std::abs(away.y), {0, away.y > 0 ? 1. : -1.}};
        if (away.y == 0) return {nearest, std::abs(away.x), {away.x > 0 ? 1. : -1., 0}};
        const double distance = away.Length();
        return {nearest, distance, away * (1 / distance)};
    }

    return NearestToSides(at);
}

Obstacle::Nearest Obstacle::NearestToSides(Point at) const {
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
        const bool beside = along == 0 || along == side.length;
        outside = {
            nearest, distance, beside && distance > Rounding ? (at - nearest) * (1 / distance) : side.normal};
    }
    return inside.distance <= 0 ? inside : outside;
}

Obstacle::Gap Obstacle::GapAt(Point moved) const {
    const Nearest nearest = NearestTo(moved);
    return {nearest.distance - _radius, nearest.normal};
}

void Obstacle::Stretch::Behind(double line, double speed, Point side) {
    if (speed > 0) {
        end = std::min(end, line / speed);
    } else if (speed == 0) {
        if (line < 0) end = -1;
    } else if (line / speed > begin) {
        begin = line / speed;
        normal = side;
    }
}

Obstacle::Stretch Obstacle::StretchBetweenSides(Point from, Point path, double reach) const {
    Stretch stretch;
    for (int i = 0; i < _sides.count; ++i) {
        const Side& side = _sides.each[i];
        stretch.Behind(reach - Dot(from - side.from, side.normal), Dot(path, side.normal), side.normal);
    }
    return stretch;
}

Obstacle::Meeting Obstacle::MeetOnStretch(
    const Stretch& stretch, Point from, Point path, double reach, double until) const {
    // Near a corner, the lines of two sides intersect outside of the shape, whose corners are round.
    const Nearest nearest = NearestTo(from + path * std::max(stretch.begin, 0.));
    if (nearest.distance <= reach + Rounding) {
        if (stretch.begin >= 0) return {stretch.begin, stretch.normal};
        if (Dot(path, nearest.normal) >= -Nothing) return {};
        return {0, nearest.normal};
    }
    const Point away = from - nearest.point;
    const double approach = -Dot(away, path);
    if (approach <= 0) return {};
    const double speed = Dot(path, path);
    const double root = approach * approach - speed * (Dot(away, away) - reach * reach);
    if (root < 0) return {};
    const double time = std::max((approach - std::sqrt(root)) / speed, 0.);
    if (time > until) return {};
    const Point at = away + path * time;
    return {time, at * (1 / at.Length())};
}

}  // namespace Orvanta::Geometry
