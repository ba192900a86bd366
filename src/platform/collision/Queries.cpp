#include "collision/Queries.h"

#include "collision/CollisionSpace.h"
#include "collision/geometry/Obstacle.h"

namespace Orvanta {

using Geometry::Grid;
using Geometry::JustTouching;
using Geometry::Obstacle;
using Geometry::Point;
using Geometry::Shape;

namespace {

Point Direction(Vector3 any) {
    const Point way(any);
    const double length = way.Length();
    return length > ShortestDirection ? way * (1 / length) : Point{};
}

// A ray or box that moves through the level.
struct Cast {
    Shape shape;
    Point direction;
    double length;
    LayerMask layers;

    bool IsRay() const { return shape.core.min == shape.core.max; }

    // Calls `found` for each collider that is hit. `found` returns the distance up to which to search on.
    template <class Found>
    void Run(const Found& found) const {
        if (!shape.IsFinite() || !(length >= 0)) return;
        double until = direction == Point{} ? 0 : length;
        Collisions().Grid().VisitAlong(shape.core, direction, until, layers, [&](const Grid::Placed& placed) {
            const Obstacle obstacle(placed.shape, shape);
            const Obstacle::Meeting meeting = obstacle.Meet({}, direction, 0, until);
            if (IsRay()) {
                const bool contains = meeting.time == 0 && obstacle.GapAt({}).distance < -JustTouching;
                if (meeting && !contains) until = found(placed, meeting);
            } else if (obstacle.GapAt({}).distance < JustTouching) {
                until = found(placed, Obstacle::Meeting{0, Point{}});
            } else if (meeting) {
                until = found(placed, meeting);
            }
            return until;
        });
    }

    CastHit HitOf(const Grid::Placed& placed, const Obstacle::Meeting& meeting) const {
        const Point there = shape.core.Centre() + direction * meeting.time;
        if (meeting.normal == Point{}) return {placed.collider, there.ToVector(), (-direction).ToVector(), 0};
        Point point = there;
        if (!IsRay()) {
            const Obstacle::Gap gap = Obstacle(placed.shape, Shape::Circle(there, 0)).GapAt({});
            point = there - gap.normal * gap.distance;
        }
        return {placed.collider, point.ToVector(), meeting.normal.ToVector(), float(meeting.time)};
    }

    CastHit First() const {
        const Grid::Placed* first = nullptr;
        Obstacle::Meeting soonest;
        Run([&](const Grid::Placed& placed, const Obstacle::Meeting& meeting) {
            const bool fromTheStart = meeting.normal == Point{};
            const bool isFirst =
                meeting.time < soonest.time ||
                (meeting.time == soonest.time && placed.collider->Order() < first->collider->Order());
            if (!fromTheStart && isFirst) {
                first = &placed;
                soonest = meeting;
            }
            return std::min(soonest.time, length);
        });
        return first ? HitOf(*first, soonest) : CastHit{};
    }

    std::span<CastHit> All(std::span<CastHit> room) const;
};

// Inserts an element into the first `count` elements, which are sorted. If the span is full, the last one is
// dropped.
template <class T, class Before>
void Insert(std::span<T> room, size_t& count, T one, const Before& before) {
    size_t at = count;
    while (at > 0 && before(one, room[at - 1])) --at;
    if (at == room.size()) return;
    count = std::min(count + 1, room.size());
    std::move_backward(
        room.begin() + ptrdiff_t(at), room.begin() + ptrdiff_t(count) - 1, room.begin() + ptrdiff_t(count));
    room[at] = one;
}

std::span<CastHit> Cast::All(std::span<CastHit> room) const {
    size_t count = 0;
    Run([&](const Grid::Placed& placed, const Obstacle::Meeting& meeting) {
        Insert(room, count, HitOf(placed, meeting), [](const CastHit& a, const CastHit& b) {
            return a.Distance < b.Distance ||
                   (a.Distance == b.Distance && a.Other->Order() < b.Other->Order());
        });
        return length;
    });
    return room.first(count);
}

template <class Found>
void Overlap(const Shape& shape, LayerMask layers, const Found& found) {
    if (!shape.IsFinite()) return;
    Collisions().Grid().Visit(shape.Outer(), layers, [&](const Grid::Placed& placed) {
        if (Obstacle(placed.shape, shape).GapAt({}).distance < -JustTouching) found(*placed.collider);
    });
}

std::span<Ref<Collider>> Overlapping(const Shape& shape, LayerMask layers, std::span<Ref<Collider>> room) {
    size_t count = 0;
    Overlap(shape, layers, [&](Collider& collider) {
        Insert(room, count, Ref<Collider>(&collider),
            [](const Ref<Collider>& a, const Ref<Collider>& b) { return a->Order() < b->Order(); });
    });
    return room.first(count);
}

bool Overlaps(const Shape& shape, LayerMask layers) {
    bool any = false;
    Overlap(shape, layers, [&](Collider&) { any = true; });
    return any;
}

}  // namespace

CastHit Raycast(Vector3 origin, Vector3 direction, float length, LayerMask layers) {
    return Cast{Shape::Circle(origin, 0), Direction(direction), length, layers}.First();
}

CastHit BoxCast(Vector3 center, Vector3 halfExtents, Vector3 direction, float length, LayerMask layers) {
    return Cast{Shape::Box(center, halfExtents), Direction(direction), length, layers}.First();
}

std::span<CastHit> BoxCastAll(Vector3 center, Vector3 halfExtents, Vector3 direction, float length,
    LayerMask layers, std::span<CastHit> room) {
    return Cast{Shape::Box(center, halfExtents), Direction(direction), length, layers}.All(room);
}

std::span<Ref<Collider>> OverlapBox(
    Vector3 center, Vector3 halfExtents, LayerMask layers, std::span<Ref<Collider>> room) {
    return Overlapping(Shape::Box(center, halfExtents), layers, room);
}

std::span<Ref<Collider>> OverlapCircle(
    Vector3 center, float radius, LayerMask layers, std::span<Ref<Collider>> room) {
    return Overlapping(Shape::Circle(center, radius), layers, room);
}

bool CheckBox(Vector3 center, Vector3 halfExtents, LayerMask layers) {
    return Overlaps(Shape::Box(center, halfExtents), layers);
}

bool CheckCircle(Vector3 center, float radius, LayerMask layers) {
    return Overlaps(Shape::Circle(center, radius), layers);
}

}  // namespace Orvanta
