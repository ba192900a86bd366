#include "collision/Queries.h"

#include "collision/CollisionSpace.h"
#include "collision/geometry/Obstacle.h"

namespace Orvanta {

using Geometry::Grid;
using Geometry::Obstacle;
using Geometry::Point;
using Geometry::Shape;
using Geometry::TouchTolerance;

namespace {

Point Normalized(Vector3 direction) {
    const Point vector(direction);
    const double length = vector.Length();
    return length > ShortestDirection ? vector * (1 / length) : Point{};
}

// Marks a collider that a box already touches at the start, where there is no normal.
constexpr Obstacle::Impact TouchAtStart{0, Point{}};

bool IsTouchAtStart(const Obstacle::Impact& impact) {
    return impact.normal == Point{};
}

// A ray or box that moves through the level.
struct Cast {
    Shape shape;
    Point direction;
    double length;
    LayerMask layers;

    bool IsRay() const { return shape.core.min == shape.core.max; }

    Obstacle::Impact ImpactOn(const Shape& target, double maxDistance) const {
        const Obstacle obstacle(target, shape);
        const Obstacle::Impact impact = obstacle.FindImpact({}, direction, 0, maxDistance);
        if (IsRay()) {
            const bool startsInside = impact.time == 0 && obstacle.GapAt({}).distance < -TouchTolerance;
            return startsInside ? Obstacle::Impact{} : impact;
        }
        return obstacle.GapAt({}).distance < TouchTolerance ? TouchAtStart : impact;
    }

    // Calls `onHit` for each collider that is hit. `onHit` returns the maximum distance for the rest of the
    // search.
    template <class OnHit>
    void ForEachHit(const OnHit& onHit) const {
        if (!shape.IsFinite() || !(length >= 0)) return;
        double maxDistance = direction == Point{} ? 0 : length;
        const auto visit = [&](const Grid::Entry& entry) {
            if (const Obstacle::Impact impact = ImpactOn(entry.shape, maxDistance))
                maxDistance = onHit(entry, impact);
            return maxDistance;
        };
        Collisions().Grid().VisitAlong(shape.core, direction, maxDistance, layers, visit);
    }

    CastHit MakeHit(const Grid::Entry& entry, const Obstacle::Impact& impact) const {
        const Point centre = shape.core.Centre() + direction * impact.time;
        if (IsTouchAtStart(impact)) return {entry.collider, centre.ToVector(), (-direction).ToVector(), 0};
        Point contact = centre;
        if (!IsRay()) {
            const Obstacle::Gap gap = Obstacle(entry.shape, Shape::Circle(centre, 0)).GapAt({});
            contact = centre - gap.normal * gap.distance;
        }
        return {entry.collider, contact.ToVector(), impact.normal.ToVector(), float(impact.time)};
    }

    CastHit FirstHit() const {
        const Grid::Entry* first = nullptr;
        Obstacle::Impact firstImpact;
        ForEachHit([&](const Grid::Entry& entry, const Obstacle::Impact& impact) {
            const bool isFirst = impact.time < firstImpact.time ||
                                 (impact.time == firstImpact.time &&
                                     entry.collider->CreationNumber() < first->collider->CreationNumber());
            if (!IsTouchAtStart(impact) && isFirst) {
                first = &entry;
                firstImpact = impact;
            }
            return std::min(firstImpact.time, length);
        });
        return first ? MakeHit(*first, firstImpact) : CastHit{};
    }

    std::span<CastHit> AllHits(std::span<CastHit> room) const;
};

// Inserts an element into the first `count` elements, which are sorted. If the span is full, the last one is
// dropped.
template <class T, class IsBefore>
void InsertSorted(std::span<T> room, size_t& count, T element, const IsBefore& isBefore) {
    size_t index = count;
    while (index > 0 && isBefore(element, room[index - 1])) --index;
    if (index == room.size()) return;
    count = std::min(count + 1, room.size());
    const auto position = room.begin() + ptrdiff_t(index), end = room.begin() + ptrdiff_t(count);
    std::move_backward(position, end - 1, end);
    *position = element;
}

std::span<CastHit> Cast::AllHits(std::span<CastHit> room) const {
    const auto isBefore = [](const CastHit& a, const CastHit& b) {
        if (a.Distance != b.Distance) return a.Distance < b.Distance;
        return a.Other->CreationNumber() < b.Other->CreationNumber();
    };
    size_t count = 0;
    ForEachHit([&](const Grid::Entry& entry, const Obstacle::Impact& impact) {
        InsertSorted(room, count, MakeHit(entry, impact), isBefore);
        return length;
    });
    return room.first(count);
}

template <class Visitor>
void VisitOverlapping(const Shape& shape, LayerMask layers, const Visitor& visit) {
    if (!shape.IsFinite()) return;
    Collisions().Grid().Visit(shape.BoundingBox(), layers, [&](const Grid::Entry& entry) {
        if (Obstacle(entry.shape, shape).GapAt({}).distance < -TouchTolerance) visit(*entry.collider);
    });
}

std::span<Ref<Collider>> FindOverlapping(
    const Shape& shape, LayerMask layers, std::span<Ref<Collider>> room) {
    const auto isBefore = [](const Ref<Collider>& a, const Ref<Collider>& b) {
        return a->CreationNumber() < b->CreationNumber();
    };
    size_t count = 0;
    VisitOverlapping(shape, layers,
        [&](Collider& collider) { InsertSorted(room, count, Ref<Collider>(&collider), isBefore); });
    return room.first(count);
}

bool OverlapsAny(const Shape& shape, LayerMask layers) {
    bool isFound = false;
    VisitOverlapping(shape, layers, [&](Collider&) { isFound = true; });
    return isFound;
}

}  // namespace

CastHit Raycast(Vector3 origin, Vector3 direction, float length, LayerMask layers) {
    return Cast{Shape::Circle(origin, 0), Normalized(direction), length, layers}.FirstHit();
}

CastHit BoxCast(Vector3 center, Vector3 halfExtents, Vector3 direction, float length, LayerMask layers) {
    return Cast{Shape::Box(center, halfExtents), Normalized(direction), length, layers}.FirstHit();
}

std::span<CastHit> BoxCastAll(Vector3 center, Vector3 halfExtents, Vector3 direction, float length,
    LayerMask layers, std::span<CastHit> room) {
    return Cast{Shape::Box(center, halfExtents), Normalized(direction), length, layers}.AllHits(room);
}

std::span<Ref<Collider>> OverlapBox(
    Vector3 center, Vector3 halfExtents, LayerMask layers, std::span<Ref<Collider>> room) {
    return FindOverlapping(Shape::Box(center, halfExtents), layers, room);
}

std::span<Ref<Collider>> OverlapCircle(
    Vector3 center, float radius, LayerMask layers, std::span<Ref<Collider>> room) {
    return FindOverlapping(Shape::Circle(center, radius), layers, room);
}

bool CheckBox(Vector3 center, Vector3 halfExtents, LayerMask layers) {
    return OverlapsAny(Shape::Box(center, halfExtents), layers);
}

bool CheckCircle(Vector3 center, float radius, LayerMask layers) {
    return OverlapsAny(Shape::Circle(center, radius), layers);
}

}  // namespace Orvanta
