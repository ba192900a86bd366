#pragma once

#include "collision/geometry/Shape.h"

namespace Orvanta::Geometry {

// A shape as another one sees it that moves without turning: grown by the mover, which thereby shrinks to a
// point. That point starts at (0, 0) and is how far the mover has come.
class Obstacle {
public:
    Obstacle(const Shape& target, const Shape& mover)
        : _core{target.core.min - mover.core.max, target.core.max - mover.core.min},
          _radius(target.radius + mover.radius) {
        if (target.corners || mover.corners) AddSides(target, mover);
    }

    // How far apart the two are, less than zero inside, and which way leads out.
    struct Gap {
        double distance;
        Point normal;
    };
    Gap GapAt(Point moved) const;

    // When the mover, on its way, first comes within this distance, and the target's normal there. If it is
    // closer already and still approaches, that is now. The path's length is the unit of time.
    struct Meeting {
        double time = std::numeric_limits<double>::infinity();
        Point normal;

        explicit operator bool() const { return time < std::numeric_limits<double>::infinity(); }
    };
    Meeting Meet(Point from, Point path, double within, double until) const;

private:
    struct Side {
        Point from, normal;
        double length;

        Point Along() const { return {-normal.y, normal.x}; }
    };
    // Counter-clockwise, from the smallest angle of a normal on.
    struct Sides {
        int count = 0;
        std::array<Side, 8> each;

        Sides() {}
        explicit Sides(const Shape& shape);
        void Add(Point from, Point to);
    };
    struct Nearest {
        Point point;  // of the core
        double distance;
        Point normal;
    };
    // The stretch of a straight way that is within reach of all sides' lines, and the side where it begins.
    struct Stretch {
        double begin = -std::numeric_limits<double>::infinity();
        double end = std::numeric_limits<double>::infinity();
        Point normal;

        // Leaves what lies between two lines, or behind one.
        void Between(double near, double far, double speed, Point axis);
        void Behind(double line, double speed, Point side);
        bool IsEmpty(double until) const { return begin > end || end < 0 || begin > until; }
    };
    Stretch StretchBetweenSides(Point from, Point path, double reach) const;
    Meeting MeetOnStretch(const Stretch& stretch, Point from, Point path, double reach, double until) const;

    void AddSides(const Shape& target, const Shape& mover);
    Nearest NearestTo(Point at) const;
    Nearest NearestToSides(Point at) const;

    Area _core;
    double _radius;
    Sides _sides;  // none if the core is an upright box
};

// ---------------------------------------------------------------------------------------------------

// Most of what is looked at is an upright box and isn't met, so this much is worth being inline.

inline void Obstacle::Stretch::Between(double near, double far, double speed, Point axis) {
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

inline Obstacle::Meeting Obstacle::Meet(Point from, Point path, double within, double until) const {
    const double reach = _radius + within;
    Stretch stretch;
    if (_sides.count > 0) {
        stretch = StretchBetweenSides(from, path, reach);
    } else {
        stretch.Between(_core.min.y - reach - from.y, _core.max.y + reach - from.y, path.y, {0, 1});
        if (stretch.IsEmpty(until)) return {};
        stretch.Between(_core.min.x - reach - from.x, _core.max.x + reach - from.x, path.x, {1, 0});
    }
    if (stretch.IsEmpty(until)) return {};
    if (reach == 0 && stretch.begin >= 0) return {stretch.begin, stretch.normal};  // no round corners
    return MeetOnStretch(stretch, from, path, reach, until);
}

}  // namespace Orvanta::Geometry
