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
    double minWalkableNormalY = 0.64;  // the minimum y of the normal of ground that the mover can stand on
    double stepHeight = 0;

    struct Touch {
        Collider* collider;
        Geometry::Point point, normal;
    };

    // Computes a move from the mover's current position without changing that position. Displacement, Flags
    // and Touches return the result.
    void Move(const Collider& mover, Geometry::Point path);
    // Computes how far the mover gets when it is carried or pushed along the path. The carrier itself can't
    // block it. Unlike Move, this doesn't push the mover out of colliders that it overlaps, and the mover
    // neither climbs steps nor follows the ground.
    void Carry(const Collider& mover, const Collider* carrier, Geometry::Point path);
    Geometry::Point Displacement() const { return _displacement; }
    CollisionFlags Flags() const { return _flags; }
    const std::vector<Touch>& Touches() const { return _touches; }  // each collider once, by CreationNumber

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

    // Returns false if the shape or the path has an infinite size.
    bool Begin(const Collider& mover, const Collider* carrier, Point path);
    void FindSolids(double reach);

    bool IsOverlapped(const Solid& solid, Point displacement) const;
    const Solid* FirstOverlappedAt(Point displacement) const;
    bool LeaveOverlappedSolids();
    bool TakeShortestWayOut(const std::vector<Point>& directions, double maxLength);
    double LengthOfWayOut(Point direction, double maxLength) const;
    bool IsWayOutBlocked(Point wayOut) const;

    // A solid collider counts as overlapping the mover if the gap between them is smaller than this. A path
    // on which the gap would get that small is blocked.
    double MinGap() const { return skin / 2; }
    bool IsWalkable(Point groundNormal) const { return groundNormal.y >= minWalkableNormalY; }
    // Returns the x of the normal of the steepest walkable ground.
    double SteepestNormalX() const { return std::sqrt(1 - minWalkableNormalY * minWalkableNormalY); }
    // Returns how far the steepest walkable ground goes up or down in a horizontal distance of 1.
    double SteepestWalkableSlope() const { return SteepestNormalX() / minWalkableNormalY; }
    bool IsOnGroundOrJustPastEdge(Point path) const;
    bool IsStuckBetweenSlopes(Point start, Point path) const;

    // SlideAlong, ClimbStep and FollowGround change _displacement. `start` is its value before the move.
    void SlideAlong(Point path);
    Point DeflectedPath(Point path, Point surfaceNormal, double maxLengthOnWall) const;
    void ClimbStep(Point start, Point path);
    double RiseToStepHeight();
    bool GoOntoStep(double walkedDistance, Point path);
    bool GoDownOntoGround(double height);
    void FollowGround(Point start);
    void UndoDescent(double descent);
    bool GroundEndsAhead(Point groundNormal, Point path);

    bool Blocks(const Solid& solid, Point path) const;
    Geometry::Obstacle::Impact FirstImpact(Point path) const;
    void RecordTouches(Point path);
    Point PointOfContact(const Solid& solid, const Geometry::Obstacle::Gap& gap) const;

    const Collider* _mover = nullptr;
    const Collider* _carrier = nullptr;
    // CollisionSpace::LastNumber at the last moment at which the mover overlapped no solid collider. So
    // colliders with a higher EnabledNumber were enabled later.
    uint32_t _lastColliderNumberWhenFree = 0;
    Geometry::Shape _shape;
    std::vector<Solid> _solids;
    Point _displacement;  // from the mover's position
    CollisionFlags _flags = CollisionFlags::None;
    std::vector<Touch> _touches;
};

}  // namespace Orvanta
