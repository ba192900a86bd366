#pragma once

#include <vector>

#include "collision/CollisionFlags.h"
#include "collision/geometry/Obstacle.h"

namespace Orvanta {

class Collider;

// One move of a collider among solids: it stops at them, slides on along them and follows the ground.
//
// The mover keeps a thin skin between itself and everything solid. What its way would only graze, by less
// than half of the skin, isn't in the way at all. So a row of tiles is one surface, though each has
// corners, and neither a rounded position nor a thousandth of a unit between two tiles makes a runner
// stumble.
class Slide {
public:
    double skin = 0.01;
    double walkable = 0.64;  // the least upward part of the normal of ground that one can stand on
    double stepHeight = 0;

    struct Touch {
        Collider* collider;
        Geometry::Point point, normal;
    };

    // From where the mover is now. The results are good until the next move.
    void Move(const Collider& mover, Geometry::Point path);
    Geometry::Point Moved() const { return _moved; }
    CollisionFlags Flags() const { return _flags; }
    const std::vector<Touch>& Touches() const { return _touches; }  // each collider once, the oldest first

private:
    using Point = Geometry::Point;
    struct Solid {
        Collider* collider;
        Point middle;
        Geometry::Obstacle obstacle;

        Solid(Collider* collider, const Geometry::Shape& shape, const Geometry::Shape& mover)
            : collider(collider),
              middle(shape.core.Centre()),
              obstacle(shape, mover) {}
    };

    void LookAround(double reach);
    void GetOut();
    double WayOut(Point direction, double longest) const;
    bool StandsOnGround(Point path) const;

    void SlideAlong(Point way);
    void ClimbStep(Point start, Point path);
    void FollowGround(Point start);
    bool IsEdge(Point normal, Point path);

    bool IsInTheWay(const Solid& solid, Point way) const;
    Geometry::Obstacle::Meeting FirstMeeting(Point way) const;
    void Feel(Point way);
    Point PointOfContact(const Solid& solid, const Geometry::Obstacle::Gap& gap) const;

    const Collider* _mover = nullptr;
    Geometry::Shape _shape;
    std::vector<Solid> _solids;
    Point _moved;
    CollisionFlags _flags = CollisionFlags::None;
    std::vector<Touch> _touches;
};

}  // namespace Orvanta
