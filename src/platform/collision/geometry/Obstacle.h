#pragma once

#include "collision/geometry/Shape.h"

namespace Orvanta::Geometry {

// A target that another shape, the mover, can hit. The target is stored enlarged by the shape of the mover,
// as the Minkowski difference of the two shapes. So the mover can be treated as a point that starts at the
// origin.
class Obstacle {
public:
    Obstacle(const Shape& target, const Shape& mover)
        : _coreBounds{target.coreBounds.min - mover.coreBounds.max,
              target.coreBounds.max - mover.coreBounds.min},
          _radius(target.radius + mover.radius) {
        if (target.cornerCount || mover.cornerCount) AddSides(target, mover);
    }

    // The gap between the two shapes. The distance is negative if they overlap. The normal leads away from
    // the target.
    struct Gap {
        double distance;
        Point normal;
    };
    // Returns the gap after the mover has moved by this displacement.
    Gap GapAt(Point displacement) const;
    Gap CurrentGap() const { return GapAt({}); }

    // The moment at which a mover reaches the target.
    struct Impact {
        double time = std::numeric_limits<double>::infinity();  // infinite if there is no impact
        Point normal;                                           // the target's normal where the mover hits it

        explicit operator bool() const { return time < std::numeric_limits<double>::infinity(); }
    };
    // Finds the first time, up to `maxTime`, at which the mover is as close to the target as `distance`. The
    // mover's displacement at each time is `start + velocity * time`. If the mover is already closer at time
    // 0, there is an impact at time 0 if the mover approaches the target, and none if it moves away.
    Impact FindImpact(Point start, Point velocity, double distance, double maxTime) const;

private:
    struct Side {
        Point start;  // the corner from which the side leads counter-clockwise
        Point normal;
        double length;

        Point Direction() const { return {-normal.y, normal.x}; }
    };
    // The sides of a polygon, counter-clockwise and sorted by the angles of their normals.
    struct Sides {
        int count = 0;
        std::array<Side, 8> items;

        Sides() {}
        explicit Sides(const Shape& shape);
        void Add(Point start, Point end);
    };
    // The point of the core that is nearest to the mover, with its distance and the normal of the core there.
    // The core is the enlarged target without its radius, as in Shape. If the mover is inside of the core,
    // the point is the mover itself, the distance is negative, and the normal leads out of the core on the
    // shortest way.
    struct Nearest {
        Point point;
        double distance;
        Point normal;
    };
    // The times between which a mover on a straight path may touch the target. At all other times, the mover
    // is too far outside of at least one side to touch the target. `normal` is the normal of the side through
    // which the path enters.
    struct Interval {
        double begin = -std::numeric_limits<double>::infinity();
        double end = std::numeric_limits<double>::infinity();
        Point normal;

        // Limits the interval to the times at which the mover is between two lines that are perpendicular to
        // the axis: minDistance <= speed * time <= maxDistance. Distances and speed are measured along the
        // axis, from the start of the path.
        void ClipToStrip(double minDistance, double maxDistance, double speed, Point axis);
        // Limits the interval to the times at which the mover is in a half-plane. The normal leads out of the
        // half-plane. Distance and speed are measured along this normal, the distance from the start of the
        // path to the border. It is negative if the path starts outside of the half-plane.
        void ClipToHalfPlane(double distanceToBorder, double outwardSpeed, Point outwardNormal);
        void MakeEmpty() { end = -1; }  // impacts have no negative times
        bool IsEmpty(double maxTime) const { return begin > end || end < 0 || begin > maxTime; }
    };
    Interval IntervalInBox(Point start, Point velocity, double reach, double maxTime) const;
    Interval IntervalBetweenSides(Point start, Point velocity, double reach) const;
    static Impact FindImpactOnCorner(Point corner, Point start, Point velocity, double reach, double maxTime);
    Impact FindImpactFromNearby(Point start, Point velocity, double reach, double maxTime) const;
    Impact FindImpactOnRoundShape(
        const Interval& interval, Point start, Point velocity, double reach, double maxTime) const;

    void AddSides(const Shape& target, const Shape& mover);
    Nearest NearestTo(Point mover) const {
        return _sides.count == 0 ? NearestOfBox(mover) : NearestOfSides(mover);
    }
    Nearest NearestOfBox(Point mover) const;
    Nearest NearestOfSides(Point mover) const;
    Nearest NearestSideFromInside(Point mover) const;
    Nearest NearestPointFromOutside(Point mover) const;

    Area _coreBounds;
    double _radius;
    Sides _sides;  // empty if the core is an axis-aligned box
};

inline Obstacle::Gap GapBetween(const Shape& target, const Shape& other) {
    return Obstacle(target, other).CurrentGap();
}

// ---------------------------------------------------------------------------------------------------

// These functions are inline because they are called very often, mostly for axis-aligned boxes that the mover
// misses.

inline void Obstacle::Interval::ClipToStrip(
    double minDistance, double maxDistance, double speed, Point axis) {
    // Find the times for which minDistance <= speed * time <= maxDistance.
    if (speed == 0) {
        const bool isOutside = minDistance > 0 || maxDistance < 0;
        if (isOutside) MakeEmpty();
        return;
    }
    const double timePerDistance = 1 / speed;
    const double enterTime = (speed > 0 ? minDistance : maxDistance) * timePerDistance;
    const double leaveTime = (speed > 0 ? maxDistance : minDistance) * timePerDistance;
    if (enterTime > begin) {
        begin = enterTime;
        normal = speed > 0 ? -axis : axis;
    }
    end = std::min(end, leaveTime);
}

// Returns the times at which the mover is inside of _coreBounds, enlarged by `reach` on all sides.
inline Obstacle::Interval Obstacle::IntervalInBox(
    Point start, Point velocity, double reach, double maxTime) const {
    const Area box = _coreBounds.Grown(reach);
    Interval interval;
    interval.ClipToStrip(box.min.y - start.y, box.max.y - start.y, velocity.y, Up);
    if (interval.IsEmpty(maxTime)) return interval;  // saves the time for the other axis
    interval.ClipToStrip(box.min.x - start.x, box.max.x - start.x, velocity.x, Right);
    return interval;
}

inline Obstacle::Impact Obstacle::FindImpact(
    Point start, Point velocity, double distance, double maxTime) const {
    const double reach = _radius + distance;  // how close the mover must come to the core
    const bool isBox = _sides.count == 0;
    // Outside of this interval, the mover is too far away from at least one side.
    const Interval interval =
        isBox ? IntervalInBox(start, velocity, reach, maxTime) : IntervalBetweenSides(start, velocity, reach);
    if (interval.IsEmpty(maxTime)) return {};
    const bool startsInInterval = interval.begin < 0;
    if (startsInInterval) return FindImpactFromNearby(start, velocity, reach, maxTime);
    const bool hasRoundCorners = reach != 0;
    if (hasRoundCorners) return FindImpactOnRoundShape(interval, start, velocity, reach, maxTime);
    return {interval.begin, interval.normal};
}

}  // namespace Orvanta::Geometry
