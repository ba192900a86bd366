#pragma once

#include "collision/geometry/Shape.h"

namespace Orvanta::Geometry {

// A target that another shape, the mover, can hit. It is stored as the Minkowski difference of the two
// shapes, so that the mover becomes a point, which starts at (0, 0).
class Obstacle {
public:
    Obstacle(const Shape& target, const Shape& mover)
        : _core{target.core.min - mover.core.max, target.core.max - mover.core.min},
          _radius(target.radius + mover.radius) {
        if (target.cornerCount || mover.cornerCount) AddSides(target, mover);
    }

    // The distance between the two shapes, negative if they overlap, and the direction away from the target.
    struct Gap {
        double distance;
        Point normal;
    };
    Gap GapAt(Point moved) const;

    // Where the mover comes within a distance of the target, namely at `from + path * time`, and the target's
    // normal there. The time is 0 if the mover is closer already and still approaches, and infinite if they
    // don't meet.
    struct Impact {
        double time = std::numeric_limits<double>::infinity();
        Point normal;

        explicit operator bool() const { return time < std::numeric_limits<double>::infinity(); }
    };
    Impact FindImpact(Point from, Point path, double within, double until) const;

private:
    struct Side {
        Point from, normal;
        double length;

        Point Along() const { return {-normal.y, normal.x}; }
    };
    // The sides of a polygon, counter-clockwise and sorted by the angles of their normals.
    struct Sides {
        int count = 0;
        std::array<Side, 8> each;

        Sides() {}
        explicit Sides(const Shape& shape);
        void Add(Point from, Point to);
    };
    // The point of the core that is nearest to the mover. If the mover is inside of the core, the point is
    // the mover itself, the distance is negative, and the normal leads out on the shortest way.
    struct Nearest {
        Point point;
        double distance;
        Point normal;
    };
    // The part of a straight path on which the mover may touch the shape: there it is no further than the
    // reach outside of the line through any side. `normal` is that of the side through which the path enters.
    struct Interval {
        double begin = -std::numeric_limits<double>::infinity();
        double end = std::numeric_limits<double>::infinity();
        Point normal;

        // ClipToStrip clips the path to the part between two parallel lines, ClipToHalfPlane to the part
        // behind one line.
        void ClipToStrip(double near, double far, double speed, Point axis);
        void ClipToHalfPlane(double line, double speed, Point side);
        bool IsEmpty(double until) const { return begin > end || end < 0 || begin > until; }
    };
    Interval IntervalBetweenSides(Point from, Point path, double reach) const;
    Impact FindImpactWithin(
        const Interval& interval, Point from, Point path, double reach, double until) const;

    void AddSides(const Shape& target, const Shape& mover);
    Nearest NearestTo(Point at) const { return _sides.count == 0 ? NearestOfBox(at) : NearestOfSides(at); }
    Nearest NearestOfBox(Point at) const;
    Nearest NearestOfSides(Point at) const;

    Area _core;
    double _radius;
    Sides _sides;  // empty if the core is an axis-aligned box
};

// ---------------------------------------------------------------------------------------------------

// Most calls are for axis-aligned boxes that aren't hit, so these steps are inline.

inline void Obstacle::Interval::ClipToStrip(double near, double far, double speed, Point axis) {
    if (speed == 0) {
        if (near > 0 || far < 0) end = -1;
        return;
    }
    const double perSpeed = 1 / speed;
    const double enter = (speed > 0 ? near : far) * perSpeed;
    if (enter > begin) {
        begin = enter;
        normal = speed > 0 ? -axis : axis;
    }
    end = std::min(end, (speed > 0 ? far : near) * perSpeed);
}

inline Obstacle::Impact Obstacle::FindImpact(Point from, Point path, double within, double until) const {
    const double reach = _radius + within;
    Interval interval;
    if (_sides.count > 0) {
        interval = IntervalBetweenSides(from, path, reach);
    } else {
        interval.ClipToStrip(_core.min.y - reach - from.y, _core.max.y + reach - from.y, path.y, {0, 1});
        if (interval.IsEmpty(until)) return {};
        interval.ClipToStrip(_core.min.x - reach - from.x, _core.max.x + reach - from.x, path.x, {1, 0});
    }
    if (interval.IsEmpty(until)) return {};
    if (reach == 0 && interval.begin >= 0) return {interval.begin, interval.normal};  // no round corners
    return FindImpactWithin(interval, from, path, reach, until);
}

}  // namespace Orvanta::Geometry
