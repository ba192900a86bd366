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
    mirrored.coreBounds = {-shape.coreBounds.max, -shape.coreBounds.min};
    for (int i = 0; i < shape.cornerCount; ++i) mirrored.corners[i] = -shape.corners[i];
    return mirrored;
}

}  // namespace

// Lists the sides counter-clockwise. The list begins with the side whose normal has the smallest angle from
// +x, so the sides are also sorted by the angles of their normals.
Obstacle::Sides::Sides(const Shape& shape) {
    const auto& [min, max] = shape.coreBounds;
    const bool isAxisAlignedBox = shape.cornerCount == 0;  // its coreBounds say where its corners are
    if (isAxisAlignedBox) {
        const double width = max.x - min.x, height = max.y - min.y;
        const Point lowerRight{max.x, min.y}, upperLeft{min.x, max.y};
        items[0] = {.start = lowerRight, .normal = Right, .length = height};
        items[1] = {.start = max, .normal = Up, .length = width};
        items[2] = {.start = upperLeft, .normal = Left, .length = height};
        items[3] = {.start = min, .normal = Down, .length = width};
        count = 4;
        return;
    }
    const bool isLine = shape.cornerCount == 2;
    for (int i = 0; i < shape.cornerCount; ++i) {
        const Point end = shape.corners[(i + 1) % shape.cornerCount];
        Add(shape.corners[i], end);
        if (!isLine) continue;
        // A line is a polygon with two long sides. At each end, these are joined by a side of length 0 that
        // faces along the line.
        const Point endNormal = items[count - 1].Direction();
        items[count++] = {.start = end, .normal = endNormal, .length = 0};
    }
    const auto smallestAngle = std::min_element(items.begin(), items.begin() + count,
        [](const Side& a, const Side& b) { return PseudoAngle(a.normal) < PseudoAngle(b.normal); });
    std::rotate(items.begin(), smallestAngle, items.begin() + count);
}

void Obstacle::Sides::Add(Point start, Point end) {
    const Point side = end - start;
    const double length = side.Length();
    if (length > 0) items[count++] = {start, Point{side.y, -side.x} * (1 / length), length};
}

void Obstacle::AddSides(const Shape& target, const Shape& mover) {
    // The Minkowski difference of two polygons is again a polygon. It has the sides of the target and those
    // of the mirrored mover, sorted by the angles of their normals. So merge both sorted lists, and start
    // each side at the end of the previous one.
    const Sides targetSides(target), moverSides(Mirrored(mover));
    int targetIndex = 0, moverIndex = 0;
    const auto isTargetNext = [&] {
        if (targetIndex == targetSides.count) return false;
        if (moverIndex == moverSides.count) return true;
        return PseudoAngle(targetSides.items[targetIndex].normal) <=
               PseudoAngle(moverSides.items[moverIndex].normal);
    };
    // The normal of the first side in each list has the smallest angle from +x. So this side starts at the
    // rightmost corner of its polygon, and the sum of both corners is the rightmost corner of the result.
    Point corner = targetSides.items[0].start + moverSides.items[0].start;
    while (targetIndex < targetSides.count || moverIndex < moverSides.count) {
        Side side = isTargetNext() ? targetSides.items[targetIndex++] : moverSides.items[moverIndex++];
        side.start = corner;
        corner += side.Direction() * side.length;
        _sides.items[_sides.count++] = side;
    }
}

// The mover is only a point here, because _coreBounds are enlarged by the size of the mover's core.
Obstacle::Nearest Obstacle::NearestOfBox(Point mover) const {
    const auto& [min, max] = _coreBounds;
    const Point nearest{std::clamp(mover.x, min.x, max.x), std::clamp(mover.y, min.y, max.y)};
    const Point away = mover - nearest;
    const bool isInside = away.x == 0 && away.y == 0;
    if (isInside) {
        // The mover is inside the box, so it is itself the nearest point. The distance and the normal are
        // those of the nearest side. The distances to the sides are negative here, so the nearest side has
        // the largest one.
        Nearest nearestSide{.point = mover, .distance = mover.y - max.y, .normal = Up};
        if (min.x - mover.x > nearestSide.distance) nearestSide = {mover, min.x - mover.x, Left};
        if (mover.x - max.x > nearestSide.distance) nearestSide = {mover, mover.x - max.x, Right};
        if (min.y - mover.y > nearestSide.distance) nearestSide = {mover, min.y - mover.y, Down};
        return nearestSide;
    }
    if (away.x == 0) return {nearest, std::abs(away.y), away.y > 0 ? Up : Down};
    if (away.y == 0) return {nearest, std::abs(away.x), away.x > 0 ? Right : Left};
    const double distance = away.Length();
    return {nearest, distance, away * (1 / distance)};
}

Obstacle::Nearest Obstacle::NearestOfSides(Point mover) const {
    const Nearest side = NearestSideFromInside(mover);
    const bool isInside = side.distance <= 0;
    return isInside ? side : NearestPointFromOutside(mover);
}

// Returns the side that is nearest to a mover inside the polygon. Inside, the distances to the lines through
// the sides are negative, so the largest one belongs to the nearest side. If even the largest distance is
// positive, the mover is outside.
Obstacle::Nearest Obstacle::NearestSideFromInside(Point mover) const {
    Nearest nearest{mover, -std::numeric_limits<double>::infinity(), {}};
    for (int i = 0; i < _sides.count; ++i) {
        const Side& side = _sides.items[i];
        const double lineDistance = Dot(mover - side.start, side.normal);
        if (lineDistance > nearest.distance) nearest = {mover, lineDistance, side.normal};
    }
    return nearest;
}

Obstacle::Nearest Obstacle::NearestPointFromOutside(Point mover) const {
    Nearest nearest{mover, std::numeric_limits<double>::infinity(), {}};
    for (int i = 0; i < _sides.count; ++i) {
        const Side& side = _sides.items[i];
        const Point away = mover - side.start;
        const double lengthToNearest = std::clamp(Dot(away, side.Direction()), 0., side.length);
        const Point point = side.start + side.Direction() * lengthToNearest;
        const double distance = (mover - point).Length();
        if (distance >= nearest.distance) continue;
        nearest = {point, distance, side.normal};
        // If the nearest point is a corner, the normal points from the corner to the mover, unless the mover
        // is on the corner.
        const bool isAtCorner = lengthToNearest == 0 || lengthToNearest == side.length;
        if (isAtCorner && distance > DistanceTolerance) nearest.normal = (mover - point) * (1 / distance);
    }
    return nearest;
}

Obstacle::Gap Obstacle::GapAt(Point displacement) const {
    const Nearest nearest = NearestTo(displacement);
    return {nearest.distance - _radius, nearest.normal};
}

void Obstacle::Interval::ClipToHalfPlane(double distanceToBorder, double outwardSpeed, Point outwardNormal) {
    if (outwardSpeed == 0) {
        const bool isOutside = distanceToBorder < 0;
        if (isOutside) MakeEmpty();
        return;
    }
    const double crossingTime = distanceToBorder / outwardSpeed;
    const bool leavesHalfPlane = outwardSpeed > 0;
    if (leavesHalfPlane) {
        end = std::min(end, crossingTime);
    } else if (crossingTime > begin) {
        begin = crossingTime;
        normal = outwardNormal;  // the interval now begins where the mover crosses this border
    }
}

// Returns the times at which the mover would be inside the polygon if all its sides were moved outwards by
// `reach`.
Obstacle::Interval Obstacle::IntervalBetweenSides(Point start, Point velocity, double reach) const {
    Interval interval;
    for (int i = 0; i < _sides.count; ++i) {
        const Side& side = _sides.items[i];
        const double startDistance = Dot(start - side.start, side.normal);
        interval.ClipToHalfPlane(reach - startDistance, Dot(velocity, side.normal), side.normal);
    }
    return interval;
}

// Finds the time at which the distance from the corner to the mover has decreased to `reach`:
// |away + velocity * time| = reach.
Obstacle::Impact Obstacle::FindImpactOnCorner(
    Point corner, Point start, Point velocity, double reach, double maxTime) {
    const Point away = start - corner;
    const double approach = -Dot(away, velocity);
    if (approach <= 0) return {};
    const double speedSquared = Dot(velocity, velocity);
    const double discriminant = approach * approach - speedSquared * (Dot(away, away) - reach * reach);
    if (discriminant < 0) return {};
    const double time = std::max((approach - std::sqrt(discriminant)) / speedSquared, 0.);
    if (time > maxTime) return {};
    const Point cornerToMover = away + velocity * time;
    return {time, cornerToMover * (1 / cornerToMover.Length())};
}

// Finds the impact of a mover that, when it starts, is at most `reach` outside of each side.
Obstacle::Impact Obstacle::FindImpactFromNearby(
    Point start, Point velocity, double reach, double maxTime) const {
    const Nearest nearest = NearestTo(start);
    const bool startsInReach = nearest.distance <= reach + DistanceTolerance;
    if (startsInReach) {
        const bool isApproaching = Dot(velocity, nearest.normal) < -SpeedTolerance;
        return isApproaching ? Impact{0, nearest.normal} : Impact{};
    }
    // The nearest point must be a corner: if it were on a side, the mover would start in reach.
    const Point corner = nearest.point;
    return FindImpactOnCorner(corner, start, velocity, reach, maxTime);
}

// Finds the impact on a shape with round corners. `interval` has the times at which the mover is at most
// `reach` outside of each side. If the mover is in front of a side when the interval begins, the impact
// happens at that moment. If the mover is beside a corner, it still has to come closer to the corner.
Obstacle::Impact Obstacle::FindImpactOnRoundShape(
    const Interval& interval, Point start, Point velocity, double reach, double maxTime) const {
    const Nearest nearest = NearestTo(start + velocity * interval.begin);
    const bool isInFrontOfSide = nearest.distance <= reach + DistanceTolerance;
    if (isInFrontOfSide) return {interval.begin, interval.normal};
    return FindImpactOnCorner(nearest.point, start, velocity, reach, maxTime);
}

}  // namespace Orvanta::Geometry
