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
    // Taken along by something, which isn't in the way itself. It only stops and slides, wherever it starts.
    void Carry(const Collider& mover, const Collider* carrier, Geometry::Point path);
    Geometry::Point Moved() const { return _moved; }
    CollisionFlags Flags() const { return _flags; }
    const std::vector<Touch>& Touches() const { return _touches; }  // each collider once, the oldest first

private:
    using Point = Geometry::Point;
    struct Solid {
        Collider* collider;
        const Geometry::Shape* shape;
        Geometry::Obstacle obstacle;

        Solid(Collider* collider, const Geometry::Shape& shape, const Geometry::Shape& mover)
            : collider(collider),
              shape(&shape),
              obstacle(shape, mover) {}
    };

    bool Begin(const Collider& mover, const Collider* carrier, Point path);
    void LookAround(double reach);

    bool GetOut();
    bool GetOut(const std::vector<Point>& ways, double reach);
    double WayOut(Point direction, double longest) const;
    bool LeadsThrough(Point way) const;
    Geometry::Shape Middle(double radius) const {
        return Geometry::Shape::Circle(_shape.core.Centre(), radius);
    }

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
    const Collider* _carrier = nullptr;
    uint32_t _lastFree = 0;  // of all solids: see Collider::OnSince
    Geometry::Shape _shape;
    std::vector<Solid> _solids;
    Point _moved;
    CollisionFlags _flags = CollisionFlags::None;
    std::vector<Touch> _touches;
};

}  // namespace Orvanta
