/*
 * Answers ray, box and overlap queries from the grid of the collision space. A cast follows its
 * path through the grid, tests each visited entry exactly, and keeps either the first hit or a
 * sorted buffer of hits. An overlap query tests one place only. The grid's order must not show in
 * the results, so ties and overlaps are ordered by CreationNumber.
 */
#include "collision/Queries.h"

#include "collision/CollisionSpace.h"
#include "collision/geometry/Obstacle.h"

namespace Orvanta {

using Geometry::GapBetween;
using Geometry::Grid;
using Geometry::Obstacle;
using Geometry::Point;
using Geometry::Shape;
using Geometry::TouchTolerance;

namespace {

// Drops z before it measures, so (3, 4, 9) has the length 5 and becomes (0.6, 0.8). A direction
// that is too short becomes zero, and the cast then doesn't move.
Point Normalized(Vector3 direction) {
    const Point vector(direction);
    const double length = vector.Length();
    return length > ShortestDirection ? vector * (1 / length) : Point{};
}

// The impact on a collider that a box already touches at the start. Only such an impact has no normal.
constexpr Obstacle::Impact TouchAtStart{.time = 0, .normal = Point{}};

bool IsTouchAtStart(const Obstacle::Impact& impact) {
    return impact.normal == Point{};
}

// A ray or box that moves through the level.
struct Cast {
    Shape shape;
    Point direction;
    double length;
    LayerMask layers;

    bool IsRay() const { return shape.coreBounds.min == shape.coreBounds.max; }

    Obstacle::Impact ImpactOn(const Shape& target, double maxDistance) const {
        constexpr Point start;
        constexpr double contactDistance = 0;
        const Obstacle obstacle(target, shape);
        // The direction has a length of 1, so the time of an impact is its distance from the start.
        const Obstacle::Impact impact = obstacle.FindImpact(start, direction, contactDistance, maxDistance);
        if (IsRay()) {
            // A ray that starts on the edge of a collider, within the tolerance, can still hit it.
            // One that starts deeper inside ignores it.
            const bool startsInside = impact.time == 0 && obstacle.CurrentGap().distance < -TouchTolerance;
            return startsInside ? Obstacle::Impact{} : impact;
        }
        // This replaces whatever FindImpact found, so a box that touches a collider and moves away
        // from it still reports the touch.
        const bool touchesAtStart = obstacle.CurrentGap().distance < TouchTolerance;
        return touchesAtStart ? TouchAtStart : impact;
    }

    // Calls `onHit` for each collider that is hit, in no particular order. `onHit` returns the maximum
    // distance for the rest of the search, so that it can shorten the search.
    template <class OnHit>
    void ForEachHit(const OnHit& onHit) const {
        // The negated comparison also rejects a length that is NaN. An infinite length passes.
        if (!shape.IsFinite() || !(length >= 0)) return;
        const bool isMoving = direction != Point{};
        double maxDistance = isMoving ? length : 0;
        const auto visit = [&](const Grid::Entry& entry) {
            if (const Obstacle::Impact impact = ImpactOn(entry.shape, maxDistance))
                maxDistance = onHit(entry, impact);
            return maxDistance;
        };
        Collisions().Grid().VisitAlong(shape.coreBounds, direction, maxDistance, layers, visit);
    }

    CastHit MakeHit(const Grid::Entry& entry, const Obstacle::Impact& impact) const {
        const Point centre = shape.coreBounds.Centre() + direction * impact.time;
        if (IsTouchAtStart(impact))
            return {.Other = entry.collider,
                .Point = centre.ToVector(),
                .Normal = (-direction).ToVector(),
                .Distance = 0};
        Point contact = centre;
        if (!IsRay()) {
            // Use the point of the collider that is nearest to the centre of the box.
            const Obstacle::Gap gap = GapBetween(entry.shape, Shape::SinglePoint(centre));
            // With the centre at y = 3 above a collider whose top is at y = 2, the normal is (0,
            // 1) and the distance 1, so the contact lies at y = 2.
            contact = centre - gap.normal * gap.distance;
        }
        return {.Other = entry.collider,
            .Point = contact.ToVector(),
            .Normal = impact.normal.ToVector(),
            .Distance = float(impact.time)};
    }

    CastHit FirstHit() const {
        const Grid::Entry* first = nullptr;
        Obstacle::Impact firstImpact;
        ForEachHit([&](const Grid::Entry& entry, const Obstacle::Impact& impact) {
            // On equal times, the lower CreationNumber wins. `first` is null until a hit is kept,
            // so this relies on real impacts being earlier than the empty `firstImpact`.
            const bool isFirst = impact.time < firstImpact.time ||
                                 (impact.time == firstImpact.time &&
                                     entry.collider->CreationNumber() < first->collider->CreationNumber());
            if (!IsTouchAtStart(impact) && isFirst) {
                // The entry is read again after the visit, so the grid must not change before
                // MakeHit.
                first = &entry;
                firstImpact = impact;
            }
            // Until a hit is kept, the limit is the full length. With hits at 7 and then 4, it
            // falls to 7 and then to 4.
            return std::min(firstImpact.time, length);
        });
        return first ? MakeHit(*first, firstImpact) : CastHit{};
    }

    std::span<CastHit> AllHits(std::span<CastHit> buffer) const;
};

// Inserts an element into a buffer, whose first `count` elements are in use and sorted. If the buffer is
// full, the last element is dropped. Returns the new count.
template <class T, class IsBefore>
[[nodiscard]] size_t InsertSorted(std::span<T> buffer, size_t count, T element, const IsBefore& isBefore) {
    size_t index = count;
    while (index > 0 && isBefore(element, buffer[index - 1])) --index;
    // True only if the element belongs behind all others in a full buffer, or if the buffer has no
    // room at all.
    if (index == buffer.size()) return count;
    count = std::min(count + 1, buffer.size());
    const auto position = buffer.begin() + ptrdiff_t(index);
    const auto end = buffer.begin() + ptrdiff_t(count);
    // With room for 3 and 1, 4, 6 in use, a 2 goes to index 1: the 4 moves onto the 6, which is
    // lost, and 1, 2, 4 remain.
    std::move_backward(position, end - 1, end);
    *position = element;
    return count;
}

std::span<CastHit> Cast::AllHits(std::span<CastHit> buffer) const {
    const auto isBefore = [](const CastHit& a, const CastHit& b) {
        if (a.Distance != b.Distance) return a.Distance < b.Distance;
        return a.Other->CreationNumber() < b.Other->CreationNumber();
    };
    size_t count = 0;
    ForEachHit([&](const Grid::Entry& entry, const Obstacle::Impact& impact) {
        count = InsertSorted(buffer, count, MakeHit(entry, impact), isBefore);
        // A full buffer doesn't end the search either, because a nearer collider may still come
        // and push out a farther one.
        const double maxSearchDistance = this->length;  // all hits count, so search up to the end
        return maxSearchDistance;
    });
    return buffer.first(count);
}

template <class Visitor>
void VisitOverlapping(const Shape& shape, LayerMask layers, const Visitor& visit) {
    if (!shape.IsFinite()) return;
    Collisions().Grid().Visit(shape.BoundingBox(), layers, [&](const Grid::Entry& entry) {
        // The bounding box only narrows the search. A circle of radius 1 at (0, 0) doesn't overlap
        // a box whose nearest corner is (0.9, 0.9), as that corner is 1.27 away.
        const bool overlaps = GapBetween(entry.shape, shape).distance < -TouchTolerance;
        if (overlaps) visit(*entry.collider);
    });
}

std::span<Ref<Collider>> FindOverlapping(
    const Shape& shape, LayerMask layers, std::span<Ref<Collider>> buffer) {
    const auto isBefore = [](const Ref<Collider>& a, const Ref<Collider>& b) {
        return a->CreationNumber() < b->CreationNumber();
    };
    size_t count = 0;
    VisitOverlapping(shape, layers,
        [&](Collider& collider) { count = InsertSorted(buffer, count, Ref<Collider>(&collider), isBefore); });
    return buffer.first(count);
}

bool OverlapsAny(const Shape& shape, LayerMask layers) {
    bool isFound = false;
    // The visitor returns nothing, so the visit goes on after the first overlap. Further ones just
    // set the flag again.
    VisitOverlapping(shape, layers, [&](Collider&) { isFound = true; });
    return isFound;
}

}  // namespace

CastHit Raycast(Vector3 origin, Vector3 direction, float length, LayerMask layers) {
    // The direction is normalized, so (1, 0) and (3, 0) give the same ray, and only `length` sets
    // how far it reaches.
    return Cast{Shape::SinglePoint(origin), Normalized(direction), length, layers}.FirstHit();
}

CastHit BoxCast(Vector3 center, Vector3 halfExtents, Vector3 direction, float length, LayerMask layers) {
    return Cast{Shape::Box(center, halfExtents), Normalized(direction), length, layers}.FirstHit();
}

std::span<CastHit> BoxCastAll(Vector3 center, Vector3 halfExtents, Vector3 direction, float length,
    LayerMask layers, std::span<CastHit> buffer) {
    return Cast{Shape::Box(center, halfExtents), Normalized(direction), length, layers}.AllHits(buffer);
}

std::span<Ref<Collider>> OverlapBox(
    Vector3 center, Vector3 halfExtents, LayerMask layers, std::span<Ref<Collider>> buffer) {
    return FindOverlapping(Shape::Box(center, halfExtents), layers, buffer);
}

std::span<Ref<Collider>> OverlapCircle(
    Vector3 center, float radius, LayerMask layers, std::span<Ref<Collider>> buffer) {
    return FindOverlapping(Shape::Circle(center, radius), layers, buffer);
}

bool CheckBox(Vector3 center, Vector3 halfExtents, LayerMask layers) {
    return OverlapsAny(Shape::Box(center, halfExtents), layers);
}

bool CheckCircle(Vector3 center, float radius, LayerMask layers) {
    return OverlapsAny(Shape::Circle(center, radius), layers);
}

}  // namespace Orvanta
