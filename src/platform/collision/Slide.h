#pragma once

#include <vector>

#include "collision/CollisionFlags.h"
#include "collision/geometry/Obstacle.h"

namespace Orvanta {

class Collider;

// Computes one move of a collider among solid colliders: it stops at them, slides along them and follows the
// ground.
//
// The mover keeps a gap to solid colliders, the skin. A collider blocks a path only if the path comes closer
// to it than half of the skin. So a row of tiles acts as one surface, and a runner doesn't stumble over
// rounding errors or tiny steps between two tiles.
class Slide {
public:
    double skin = 0.01;
    double walkable = 0.64;  // the minimum y of the normal of ground that the mover can stand on
    double stepHeight = 0;

    struct Touch {
        Collider* collider;
        Geometry::Point point, normal;
    };

    // Computes a move from the mover's current position, which stays as it is. Moved, Flags and Touches
    // return the result.
    void Move(const Collider& mover, Geometry::Point path);
    // Computes how far the mover gets if the carrier, which can't block it, moves it along. Only stops and
    // slides: it neither leaves overlapping colliders nor follows the ground.
    void Carry(const Collider& mover, const Collider* carrier, Geometry::Point path);
    Geometry::Point Moved() const { return _moved; }
    CollisionFlags Flags() const { return _flags; }
    const std::vector<Touch>& Touches() const { return _touches; }  // each collider once, by Collider::Order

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
    uint32_t _lastFree = 0;  // CollisionSpace::LastOrder when the mover last overlapped no solid collider
    Geometry::Shape _shape;
    std::vector<Solid> _solids;
    Point _moved;
    CollisionFlags _flags = CollisionFlags::None;
    std::vector<Touch> _touches;
};

}  // namespace Orvanta
