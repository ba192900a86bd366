#pragma once

#include "collision/geometry/Shape.h"

namespace Orvanta::Geometry {

// A shape as another one sees it that moves without turning: grown by the mover, which thereby shrinks to a
// point. That point starts at (0, 0) and is how far the mover has come.
class Obstacle {
public:
    Obstacle() {}
    Obstacle(const Shape& target, const Shape& mover);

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

        bool Cut(double distance, double speed, Point side);
    };

    Nearest NearestTo(Point at) const;
    Stretch Cross(Point from, Point path, double reach) const;

    Area _core;
    double _radius;
    Sides _sides;  // none if the core is an upright box
};

}  // namespace Orvanta::Geometry
