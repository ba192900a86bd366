#include "collision/Slide.h"

#include <optional>

#include "collision/CollisionSpace.h"
#include "collision/Queries.h"
#include "objects/GameObject.h"

namespace Orvanta {

using Geometry::Grid;
using Geometry::Obstacle;
using Geometry::Point;
using Geometry::Up;

namespace {

constexpr double PathEndTime = 1;  // the time at which a path ends; at 0 it starts

constexpr double RoundingError = 1e-12;    // smaller movements towards a collider don't count
constexpr double ContactTolerance = 1e-7;  // colliders touch the mover up to this distance beyond the skin
constexpr int MaxDeflections = 6;          // how often colliders can deflect one move
// A collider counts as below the mover if the y of its normal is larger than this.
constexpr double MinNormalYBelow = 0.3;
// How far the mover can be moved to get it out of the solid colliders that it overlaps.
constexpr double MaxWayOut = 1;
constexpr double MaxWayOutIfCentreIsCovered = 8;  // if a collider covers the mover's centre

bool IsLongerThanRoundingError(Point path) {
    return Dot(path, path) > RoundingError * RoundingError;
}

CollisionFlags FlagOf(Point normal) {
    if (normal.y > MinNormalYBelow) return CollisionFlags::Below;
    if (normal.y < -MinNormalYBelow) return CollisionFlags::Above;
    return CollisionFlags::Sides;
}

}  // namespace

void Slide::Move(const Collider& mover, Point path) {
    constexpr const Collider* noCarrier = nullptr;  // the mover moves by itself
    const bool isFinite = Begin(mover, noCarrier, path);
    if (!isFinite) return;
    // Slopes make the path longer, so leave room for twice its length.
    const double reachOfPath = path.Length() * 2;
    // ClimbStep also searches upwards, by the height of a step. GroundEndsAhead searches two radii downwards.
    const double reachBeyondPath = std::max(stepHeight, 2 * _shape.radius) + 2 * skin;
    const double reach = reachOfPath + reachBeyondPath;
    FindSolids(reach);
    const bool wasOverlapped = LeaveOverlappedSolids();
    if (wasOverlapped) FindSolids(reach);  // LeaveOverlappedSolids has searched in another area
    const Point start = _displacement;
    const bool isJumping = path.y > 0;
    const bool staysOnGround = !isJumping && IsOnGroundOrJustPastEdge(path);

    SlideAlong(path);
    if (stepHeight > 0 && staysOnGround) ClimbStep(start, path);
    if (staysOnGround && _displacement.x != start.x) FollowGround(start);
    if (IsStuckBetweenSlopes(start, path)) _flags |= CollisionFlags::Below;  // as if it stood on the ground

    // Sort the touches, so that their order doesn't depend on the grid. Otherwise, the simulation wouldn't be
    // deterministic.
    std::sort(_touches.begin(), _touches.end(), [](const Touch& a, const Touch& b) {
        return a.collider->CreationNumber() < b.collider->CreationNumber();
    });
}

void Slide::Carry(const Collider& mover, const Collider* carrier, Point path) {
    const bool isFinite = Begin(mover, carrier, path);
    if (!isFinite) return;
    FindSolids(path.Length() + 2 * skin);
    SlideAlong(path);
}

bool Slide::Begin(const Collider& mover, const Collider* carrier, Point path) {
    _mover = &mover;
    _carrier = carrier;
    _shape = mover.WorldShape();
    _displacement = {};
    _flags = CollisionFlags::None;
    _touches.clear();
    return _shape.IsFinite() && std::isfinite(path.x + path.y);
}

void Slide::FindSolids(double reach) {
    _solids.clear();
    const Geometry::Area area = _shape.Moved(_displacement).BoundingBox().Grown(reach);
    const LayerMask layers = _mover->Object().GetLayer().CollidingLayers();
    Collisions().Grid().Visit(area, layers, [&](const Grid::Entry& entry) {
        Collider& other = *entry.collider;
        const bool isCarrier = &other == _carrier;  // it carries or pushes the mover, and can't block it
        if (entry.isTrigger || isCarrier) return;
        const bool belongsToMover = other.Object().IsInside(_mover->Object());  // or to one of its children
        if (belongsToMover || _mover->Ignores(other)) return;
        _solids.emplace_back(&other, entry.shape, _shape);
    });
}

// Returns whether the mover stands on the ground, or would stand on it half a radius further back. So a mover
// that walks over an edge keeps standing a little longer.
bool Slide::IsOnGroundOrJustPastEdge(Point path) const {
    const Point furtherBack = _displacement - Point{std::copysign(_shape.radius / 2, path.x), 0};
    return std::any_of(_solids.begin(), _solids.end(), [&](const Solid& solid) {
        const auto isGroundAt = [&](Point displacement) {
            const Obstacle::Gap gap = solid.obstacle.GapAt(displacement);
            return std::abs(gap.distance) < 2 * skin && IsWalkable(gap.normal);
        };
        return isGroundAt(_displacement) || isGroundAt(furtherBack);
    });
}

// Returns whether the mover should have fallen but hardly has, because it is stuck between steep slopes.
bool Slide::IsStuckBetweenSlopes(Point start, Point path) const {
    constexpr double minFallenFraction = 0.05;
    const double fallHeight = start.y - _displacement.y;
    const bool isStuck = path.y < 0 && fallHeight < -path.y * minFallenFraction;
    const auto isSlope = [](const Touch& touch) { return touch.normal.y > RoundingError; };
    return isStuck && std::any_of(_touches.begin(), _touches.end(), isSlope);
}

// --- starting inside a solid collider

bool Slide::IsOverlapped(const Solid& solid, Point displacement) const {
    return solid.obstacle.GapAt(displacement).distance < MinGap();
}

// Returns a solid collider that the mover overlaps after this displacement, or null if there is none.
const Slide::Solid* Slide::FirstOverlappedAt(Point displacement) const {
    for (const Solid& solid : _solids)
        if (IsOverlapped(solid, displacement)) return &solid;
    return nullptr;
}

// Moves the mover out of the solid colliders that it overlaps. If there is no free place nearby, the mover
// stays. If a collider covers the mover's centre, the search for a free place goes further. So a block that
// squeezes the mover against a wall finally passes through the mover.
//
// Returns whether the mover overlapped any collider. If so, the search for a free place has changed _solids,
// and the caller must call FindSolids again.
bool Slide::LeaveOverlappedSolids() {
    const bool isFree = !FirstOverlappedAt(_displacement);
    if (isFree) {
        // IsWayOutBlocked uses this number to recognise colliders that have suddenly appeared on the mover.
        _lastColliderNumberWhenFree = Collisions().LastNumber();
        return false;
    }
    const Geometry::Shape centre = Geometry::Shape::SinglePoint(_shape.coreBounds.Centre());
    std::vector<Point> directions{Up, Geometry::Left, Geometry::Right, Geometry::Down};
    bool isCentreCovered = false;
    for (const Solid& solid : _solids) {
        if (!IsOverlapped(solid, _displacement)) continue;
        const Point normal = solid.obstacle.GapAt(_displacement).normal;
        if (!IsWalkable(normal)) directions.push_back(normal);  // the way out of the ground is Up
        isCentreCovered |= Obstacle(*solid.shape, centre).GapAt(_displacement).distance < 0;
    }
    const bool isOut = TakeShortestWayOut(directions, MaxWayOut);
    if (!isOut && isCentreCovered) TakeShortestWayOut(directions, MaxWayOutIfCentreIsCovered);
    return true;
}

// Moves the mover to the nearest free place in one of the directions. Returns false if there is none within
// `maxLength`. Fills _solids with the colliders up to that distance.
bool Slide::TakeShortestWayOut(const std::vector<Point>& directions, double maxLength) {
    FindSolids(maxLength + skin);
    std::optional<Point> shortestWayOut;
    double shortestWeightedLength = maxLength;
    for (const Point direction : directions) {
        const double length = LengthOfWayOut(direction, maxLength);
        if (length >= maxLength) continue;
        // Treat the way up as if it were half as long. So a mover inside the ground comes out at the top and
        // not below the level.
        const double weightedLength = direction == Up ? length * 0.5 : length;
        const Point wayOut = direction * length;
        if (weightedLength >= shortestWeightedLength || IsWayOutBlocked(wayOut)) continue;
        shortestWeightedLength = weightedLength;
        shortestWayOut = wayOut;
    }
    if (!shortestWayOut) return false;
    _displacement += *shortestWayOut;
    return true;
}

// Returns how far the mover must go in a direction until it overlaps no solid collider. Returns `maxLength`
// or more if there is no free place within `maxLength`.
double Slide::LengthOfWayOut(Point direction, double maxLength) const {
    constexpr double maxSolidLength = 1e4;  // larger than in any real level
    double length = 0;
    while (length < maxLength) {
        const Point displacement = _displacement + direction * length;
        const Solid* overlapped = FirstOverlappedAt(displacement);
        if (!overlapped) break;
        // Find the far side of the collider: let the mover come back from a point far beyond the collider,
        // and see where it hits the collider.
        const Point beyondCollider = displacement + direction * maxSolidLength;
        const Point wayBack = direction * -maxSolidLength;
        const Obstacle::Impact impactOnWayBack =
            overlapped->obstacle.FindImpact(beyondCollider, wayBack, skin, PathEndTime);
        if (!impactOnWayBack) return maxLength;  // the collider is longer than maxSolidLength
        // The way back takes from time 0 to 1. Its part after the impact is as long as the way out.
        const double lengthToFarSide = maxSolidLength * (1 - impactOnWayBack.time);
        length += lengthToFarSide;
    }
    return length;
}

// Returns whether a way out would take the mover through another solid collider than those that it has to
// leave. It has to leave the colliders that already cover its middle, and those that were enabled since it
// was last free of overlaps: when several blocks appear around the mover, its way out may lead through all of
// them.
bool Slide::IsWayOutBlocked(Point wayOut) const {
    const Geometry::Shape middle = Geometry::Shape::Circle(_shape.coreBounds.Centre(), _shape.radius / 2);
    return std::any_of(_solids.begin(), _solids.end(), [&](const Solid& solid) {
        const bool isNew = solid.collider->EnabledNumber() > _lastColliderNumberWhenFree;
        if (isNew) return false;
        const Obstacle obstacle(*solid.shape, middle);
        const bool coversMiddle = obstacle.GapAt(_displacement).distance < MinGap();
        return !coversMiddle && obstacle.FindImpact(_displacement, wayOut, MinGap(), PathEndTime);
    });
}

// --- on the way

// Returns whether the mover would come closer to the collider than MinGap() if it went on endlessly in the
// direction of the path.
bool Slide::Blocks(const Solid& solid, Point path) const {
    return bool(solid.obstacle.FindImpact(_displacement, path, MinGap(), Unlimited));
}

Obstacle::Impact Slide::FirstImpact(Point path) const {
    Obstacle::Impact first;
    for (const Solid& solid : _solids) {
        if (!Blocks(solid, path)) continue;
        const double maxTime = std::min(first.time, PathEndTime);  // don't find later impacts than `first`
        const Obstacle::Impact impact = solid.obstacle.FindImpact(_displacement, path, skin, maxTime);
        if (!impact) continue;
        const bool isEarlier = impact.time < first.time;
        // If two colliders are hit at the same time, use the one whose normal points up more, whatever their
        // order in _solids.
        const bool isSimultaneous = impact.time == first.time;
        const bool pointsUpMore = impact.normal.y > first.normal.y;
        if (isEarlier || (isSimultaneous && pointsUpMore)) first = impact;
    }
    return first;
}

// Moves along the path. When a collider blocks the path, the rest of the path follows the surface of that
// collider.
void Slide::SlideAlong(Point path) {
    // Walkable slopes make the path longer, because the mover keeps its horizontal speed on them. When it
    // then slides along a wall, the rest of the path must not be longer than it would be without the slopes.
    double maxLengthOnWall = path.Length();
    for (int i = 0; i < MaxDeflections && IsLongerThanRoundingError(path); ++i) {
        const Obstacle::Impact impact = FirstImpact(path);
        if (!impact) {
            _displacement += path;
            return;
        }
        _displacement += path * impact.time;
        RecordTouches(path);
        const double remainingFraction = 1 - impact.time;
        maxLengthOnWall *= remainingFraction;
        path = DeflectedPath(path * remainingFraction, impact.normal, maxLengthOnWall);
    }
}

// Returns the path that a mover takes when a surface blocks the given path. The new path leads along the
// surface.
Point Slide::DeflectedPath(Point path, Point surfaceNormal, double maxLengthOnWall) const {
    // On walkable ground, the mover keeps its horizontal speed. So its path gets longer on a slope.
    if (IsWalkable(surfaceNormal)) return {path.x, -path.x * surfaceNormal.x / surfaceNormal.y};
    // Any other surface counts as a wall. Only the part of the path that leads along the wall remains.
    path -= surfaceNormal * Dot(path, surfaceNormal);
    const double length = path.Length();
    return length > maxLengthOnWall ? path * (maxLengthOnWall / length) : path;
}

// Called after the mover has walked from `start`. Keeps it on the ground, also where the ground slopes down.
void Slide::FollowGround(Point start) {
    const Point walkedPath = _displacement - start;
    const double descent = std::max(0., -walkedPath.y);
    // Search for ground below the mover, as far down as the steepest walkable slope would lead.
    const double maxDescent = SteepestWalkableSlope() * std::abs(walkedPath.x);
    const double remainingDescent = std::max(0., maxDescent - descent + skin);
    const Point down{0, -remainingDescent};
    const Obstacle::Impact ground = FirstImpact(down);
    const bool groundContinues =
        ground && IsWalkable(ground.normal) && !GroundEndsAhead(ground.normal, walkedPath);
    if (groundContinues) {
        _displacement += down * ground.time;
        RecordTouches(down);
        return;
    }
    // The mover is leaving the ground. At the edge, the round bottom of its capsule has slid down a little.
    // Undo this, so that the mover keeps its height until it is further out.
    if (IsOnGroundOrJustPastEdge(walkedPath)) UndoDescent(descent);
}

// Lifts the mover back to the height from which it came, or as far as the ceiling allows.
void Slide::UndoDescent(double descent) {
    const Point up{0, descent};
    _displacement += up * std::min(FirstImpact(up).time, PathEndTime);
    _flags |= CollisionFlags::Below;
}

// Returns whether the mover goes downhill and the ground ends ahead. FollowGround then doesn't move the mover
// down, because the round bottom of its capsule would slide over the edge.
bool Slide::GroundEndsAhead(Point groundNormal, Point path) {
    const bool isDownhill = groundNormal.x * path.x > 0;
    if (!isDownhill) return false;
    const Point currentDisplacement = _displacement;
    _displacement.x += std::copysign(_shape.radius, path.x);
    const Point down{0, -2 * _shape.radius};
    const Obstacle::Impact groundAhead = FirstImpact(down);
    _displacement = currentDisplacement;
    return !groundAhead || !IsWalkable(groundAhead.normal);
}

// If the mover was blocked, tries the move again from the height of a step. If that leads onto walkable
// ground, the mover stands there, otherwise it stays in front of the obstacle.
void Slide::ClimbStep(Point start, Point path) {
    const Point displacementBeforeStep = _displacement;
    const double wantedDistance = std::abs(path.x);
    const double walkedDistance = std::abs(displacementBeforeStep.x - start.x);
    const bool isBlocked = walkedDistance <= wantedDistance - ContactTolerance;
    if (!isBlocked) return;

    _displacement = start;
    const double height = RiseToStepHeight();
    const bool standsOnStep = GoOntoStep(walkedDistance, path) && GoDownOntoGround(height);
    if (!standsOnStep) _displacement = displacementBeforeStep;
}

// Moves the mover up by the height of a step, or as far as the ceiling allows. Returns how far it has moved.
double Slide::RiseToStepHeight() {
    const Obstacle::Impact ceiling = FirstImpact({0, stepHeight});
    const double height = stepHeight * std::min(ceiling.time, PathEndTime);
    _displacement.y += height;
    return height;
}

// Goes forward above the step, from the start of the path. At its normal height, the mover was blocked after
// `walkedDistance`. Returns false if a wall is in the way.
bool Slide::GoOntoStep(double walkedDistance, Point path) {
    // The round bottom of the mover can rest on the step's edge. The normal then leads from the edge to the
    // mover's centre, which is `normal.x` radii in front of the edge. Further out than this maximum, the edge
    // would be too steep to stand on.
    const double maxRadiiToEdge = SteepestNormalX();
    // Where the mover was blocked, its centre is up to one radius in front of the edge. So even a slow mover
    // must go on by the difference, and a little more because of the skin.
    const double distanceToFoothold = _shape.radius * (1 - maxRadiiToEdge) + 2 * skin;
    const double distance = std::max(std::abs(path.x), walkedDistance + distanceToFoothold);
    // A step must have room above it: for the whole distance, and for at least one radius beyond the point at
    // which the mover was blocked. If there is less room, the obstacle is a wall.
    const double neededRoom = std::max(distance, walkedDistance + _shape.radius);
    const bool isWallAhead = bool(FirstImpact({std::copysign(neededRoom, path.x), 0}));
    if (isWallAhead) return false;
    _displacement.x += std::copysign(distance, path.x);
    return true;
}

// Goes down by up to this height. Returns false if there is no walkable ground.
bool Slide::GoDownOntoGround(double height) {
    const Point down{0, -height};
    const Obstacle::Impact ground = FirstImpact(down);
    if (!ground || !IsWalkable(ground.normal)) return false;
    _displacement += down * ground.time;
    _flags = CollisionFlags::None;  // the step doesn't count as a wall
    _touches.clear();
    RecordTouches(down);
    return true;
}

// Records the colliders that the mover has reached on this path, and on which sides they are.
void Slide::RecordTouches(Point path) {
    for (const Solid& solid : _solids) {
        const Obstacle::Gap gap = solid.obstacle.GapAt(_displacement);
        const bool isTouching = gap.distance <= skin + ContactTolerance;
        const bool isApproaching = Dot(path, gap.normal) < -RoundingError;
        if (!isTouching || !isApproaching || !Blocks(solid, path)) continue;
        _flags |= FlagOf(gap.normal);
        const bool isRecorded = std::any_of(_touches.begin(), _touches.end(),
            [&](const Touch& touch) { return touch.collider == solid.collider; });
        if (!isRecorded) _touches.push_back({solid.collider, PointOfContact(solid, gap), gap.normal});
    }
}

// Returns the point at which the mover touches a solid collider.
Point Slide::PointOfContact(const Solid& solid, const Obstacle::Gap& gap) const {
    // First find the closest point of the mover's core, which is its shape without the radius. Do this
    // separately for x and y. If a whole side of the core is equally close to the collider, use the point of
    // this side that is nearest to the collider's centre.
    const auto closestCoordinate = [](double normal, double coreMin, double coreMax, double solidCentre) {
        const bool isWholeSideEquallyClose = std::abs(normal) < ContactTolerance;
        if (isWholeSideEquallyClose) return std::clamp(solidCentre, coreMin, coreMax);
        const bool isMoverRightOrAbove = normal > 0;  // the normal leads from the collider to the mover
        return isMoverRightOrAbove ? coreMin : coreMax;
    };
    const Geometry::Area core = _shape.Moved(_displacement).coreBounds;
    const Point solidCentre = solid.shape->coreBounds.Centre();
    const Point pointOfCore{closestCoordinate(gap.normal.x, core.min.x, core.max.x, solidCentre.x),
        closestCoordinate(gap.normal.y, core.min.y, core.max.y, solidCentre.y)};
    // Then go from the core to the surface of the collider.
    const double distanceToSolid = _shape.radius + gap.distance;
    return pointOfCore - gap.normal * distanceToSolid;
}

}  // namespace Orvanta
