#include "collision/Slide.h"

#include "collision/CollisionSpace.h"
#include "collision/Queries.h"
#include "objects/GameObject.h"

namespace Orvanta {

using Geometry::Grid;
using Geometry::Obstacle;
using Geometry::Point;

namespace {

constexpr double Nothing = 1e-12;  // smaller movements towards a collider are rounding errors
constexpr double Touching = 1e-7;  // colliders touch the mover up to this distance beyond the skin
constexpr int MostTurns = 6;       // how often one move can be deflected
constexpr double Level = 0.3;      // the minimum y of a normal that counts as below the mover, not beside it
constexpr double FurthestWayOut = 8;

CollisionFlags FlagOf(Point normal) {
    if (normal.y > Level) return CollisionFlags::Below;
    if (normal.y < -Level) return CollisionFlags::Above;
    return CollisionFlags::Sides;
}

}  // namespace

void Slide::Move(const Collider& mover, Point path) {
    if (!Begin(mover, nullptr, path)) return;
    const double reach = path.Length() * 2 + std::max(stepHeight, 2 * _shape.radius) + 2 * skin;
    LookAround(reach);
    if (GetOut()) LookAround(reach);
    const Point start = _moved;
    const bool staysDown = path.y <= 0 && StandsOnGround(path);

    SlideAlong(path);
    if (stepHeight > 0 && staysDown) ClimbStep(start, path);
    if (staysDown && _moved.x != start.x) FollowGround(start);

    // A mover that falls between two steep slopes gets stuck. It counts as standing then.
    const bool isHeld = path.y < 0 && start.y - _moved.y < -0.05 * path.y;
    for (const Touch& touch : _touches)
        if (isHeld && touch.normal.y > Nothing) _flags |= CollisionFlags::Below;
    std::sort(_touches.begin(), _touches.end(),
        [](const Touch& a, const Touch& b) { return a.collider->Order() < b.collider->Order(); });
}

void Slide::Carry(const Collider& mover, const Collider* carrier, Point path) {
    if (!Begin(mover, carrier, path)) return;
    LookAround(path.Length() + 2 * skin);
    SlideAlong(path);
}

bool Slide::Begin(const Collider& mover, const Collider* carrier, Point path) {
    _mover = &mover;
    _carrier = carrier;
    _shape = mover.WorldShape();
    _moved = {};
    _flags = CollisionFlags::None;
    _touches.clear();
    return _shape.IsFinite() && std::isfinite(path.x + path.y);
}

void Slide::LookAround(double reach) {
    _solids.clear();
    Collisions().Grid().Visit(_shape.Moved(_moved).Outer().Grown(reach), _mover->Object().GetLayer().Met(),
        [&](const Grid::Placed& placed) {
            Collider& other = *placed.collider;
            if (placed.trigger || &other == _carrier) return;
            if (other.Object().IsInside(_mover->Object()) || _mover->Ignores(other)) return;
            _solids.emplace_back(&other, placed.shape, _shape);
        });
}

// While the mover walks over an edge, it stands on the ground as long as it would half a radius further back.
bool Slide::StandsOnGround(Point path) const {
    const Point heel = _moved - Point{std::copysign(_shape.radius / 2, path.x), 0};
    return std::any_of(_solids.begin(), _solids.end(), [&](const Solid& solid) {
        const auto carries = [&](Point at) {
            const Obstacle::Gap gap = solid.obstacle.GapAt(at);
            return std::abs(gap.distance) < 2 * skin && gap.normal.y >= walkable;
        };
        return carries(_moved) || carries(heel);
    });
}

// --- starting inside a solid collider

// Moves the mover out of the solid colliders that it overlaps, and returns whether there were any. If there
// is no free place within one cell, the mover stays. Once a collider covers its centre, the search goes
// further, so that a moving block which has squeezed the mover passes through it.
bool Slide::GetOut() {
    std::vector<Point> ways;
    bool isBuried = false;
    for (const Solid& solid : _solids) {
        const Obstacle::Gap gap = solid.obstacle.GapAt(_moved);
        if (gap.distance >= skin / 2) continue;
        if (ways.empty()) ways = {{0, 1}, {-1, 0}, {1, 0}, {0, -1}};
        if (gap.normal.y < walkable) ways.push_back(gap.normal);
        isBuried |= Obstacle(*solid.shape, Middle(0)).GapAt(_moved).distance < 0;
    }
    if (ways.empty()) {
        _lastFree = Collisions().LastOrder();
        return false;
    }
    if (!GetOut(ways, 1) && isBuried) GetOut(ways, FurthestWayOut);
    return true;
}

bool Slide::GetOut(const std::vector<Point>& ways, double reach) {
    LookAround(reach + skin);
    double shortest = reach;
    Point out;
    for (const Point way : ways) {
        const double length = WayOut(way, reach);
        // Prefer up, the first direction, unless another way is less than half as long: below the ground
        // there is no level.
        const double weight = way == ways[0] ? 0.5 : 1;
        if (length >= reach || length * weight >= shortest || LeadsThrough(way * length)) continue;
        shortest = length * weight;
        out = way * length;
    }
    _moved += out;
    return out != Point{};
}

double Slide::WayOut(Point direction, double longest) const {
    constexpr double beyond = 1e4;  // longer than any solid collider of a real level
    double length = 0;
    while (length < longest) {
        const Point at = _moved + direction * length;
        const auto around = std::find_if(_solids.begin(), _solids.end(),
            [&](const Solid& solid) { return solid.obstacle.GapAt(at).distance < skin / 2; });
        if (around == _solids.end()) break;
        // The collider ends where a mover that comes from the opposite direction would hit it.
        const Point back = direction * -beyond;
        const Obstacle::Meeting end = around->obstacle.Meet(at - back, back, skin, 1);
        if (!end) return longest;  // the collider is longer than `beyond`
        length += beyond * (1 - end.time);
    }
    return length;
}

// Returns whether a way out would take the mover to the other side of a solid collider. Colliders that its
// middle is already inside don't count, and neither do those that were enabled since the mover last
// overlapped none.
bool Slide::LeadsThrough(Point way) const {
    return std::any_of(_solids.begin(), _solids.end(), [&](const Solid& solid) {
        if (solid.collider->OnSince() > _lastFree) return false;
        const Obstacle middle(*solid.shape, Middle(_shape.radius / 2));
        return middle.GapAt(_moved).distance >= skin / 2 && middle.Meet(_moved, way, skin / 2, 1);
    });
}

// --- on the way

bool Slide::IsInTheWay(const Solid& solid, Point way) const {
    return bool(solid.obstacle.Meet(_moved, way, skin / 2, Unlimited));
}

Obstacle::Meeting Slide::FirstMeeting(Point way) const {
    Obstacle::Meeting first;
    for (const Solid& solid : _solids) {
        if (!IsInTheWay(solid, way)) continue;
        const Obstacle::Meeting meeting = solid.obstacle.Meet(_moved, way, skin, std::min(first.time, 1.));
        // If two colliders are hit at the same time, the one whose normal points up more counts, in any
        // order.
        const bool isFirst = meeting.time < first.time || meeting.normal.y > first.normal.y;
        if (meeting && isFirst) first = meeting;
    }
    return first;
}

void Slide::SlideAlong(Point way) {
    double left = way.Length();
    for (int turn = 0; turn < MostTurns && Dot(way, way) > Nothing * Nothing; ++turn) {
        const Obstacle::Meeting meeting = FirstMeeting(way);
        if (!meeting) {
            _moved += way;
            return;
        }
        _moved += way * meeting.time;
        Feel(way);
        way = way * (1 - meeting.time);
        left *= 1 - meeting.time;
        const Point normal = meeting.normal;
        if (normal.y >= walkable) {
            way = {way.x, -way.x * normal.x / normal.y};  // slopes don't change the horizontal speed
        } else {
            way -= normal * Dot(way, normal);
            const double length = way.Length();
            if (length > left) way = way * (left / length);  // slopes can have made the path longer
        }
    }
}

void Slide::FollowGround(Point start) {
    const Point path = _moved - start;
    // The ground can be as much lower as the steepest walkable slope would have led down.
    const double steepest = std::sqrt(1 - walkable * walkable) / walkable;
    const double slope = steepest * std::abs(path.x);
    const Point down{0, -std::min(slope, slope + path.y) - skin};
    const Obstacle::Meeting ground = FirstMeeting(down);
    if (ground && ground.normal.y >= walkable && !IsEdge(ground.normal, path)) {
        _moved += down * ground.time;
        Feel(down);
    } else if (StandsOnGround(path)) {
        const Point up{0, std::max(0., -path.y)};  // back to the height of the start
        _moved += up * std::min(FirstMeeting(up).time, 1.);
        _flags |= CollisionFlags::Below;
    }
}

// Returns whether the ground ends here instead of continuing downhill. Following it would make the capsule,
// whose bottom is round, slide over the edge.
bool Slide::IsEdge(Point normal, Point path) {
    if (normal.x * path.x <= 0) return false;
    const Point here = _moved;
    _moved.x += std::copysign(_shape.radius, path.x);
    const Obstacle::Meeting next = FirstMeeting({0, -2 * _shape.radius});
    _moved = here;
    return !next || next.normal.y < walkable;
}

void Slide::ClimbStep(Point start, Point path) {
    const Point blocked = _moved;
    const double wanted = std::abs(path.x), came = std::abs(blocked.x - start.x);
    if (came > wanted - Touching) return;
    _moved = start;
    const Obstacle::Meeting ceiling = FirstMeeting({0, stepHeight});
    const double height = stepHeight * std::min(ceiling.time, 1.);
    _moved.y += height;
    // Even a slow mover gets far enough onto the step to stand on it. If something still blocks it there,
    // this is a wall and no step.
    const double hold = _shape.radius * (1 - std::sqrt(1 - walkable * walkable)) + 2 * skin;
    const double ahead = std::max(wanted, came + hold);
    const Obstacle::Meeting wall =
        FirstMeeting({std::copysign(std::max(ahead, came + _shape.radius), path.x), 0});
    _moved.x += std::copysign(ahead, path.x);
    const Point down{0, -height};
    const Obstacle::Meeting ground = wall ? Obstacle::Meeting{} : FirstMeeting(down);
    if (ground && ground.normal.y >= walkable) {
        _moved += down * ground.time;
        _flags = CollisionFlags::None;  // the step doesn't count as a wall
        _touches.clear();
        Feel(down);
    } else {
        _moved = blocked;
    }
}

void Slide::Feel(Point way) {
    for (const Solid& solid : _solids) {
        const Obstacle::Gap gap = solid.obstacle.GapAt(_moved);
        if (gap.distance > skin + Touching || Dot(way, gap.normal) >= -Nothing || !IsInTheWay(solid, way))
            continue;
        _flags |= FlagOf(gap.normal);
        const bool isKnown = std::any_of(_touches.begin(), _touches.end(),
            [&](const Touch& touch) { return touch.collider == solid.collider; });
        if (!isKnown) _touches.push_back({solid.collider, PointOfContact(solid, gap), gap.normal});
    }
}

Point Slide::PointOfContact(const Solid& solid, const Obstacle::Gap& gap) const {
    // Start from the point of the mover's core that is closest to the solid collider. If a whole side of the
    // core is equally close, use the point next to the collider's centre.
    const auto nearest = [](double normal, double min, double max, double middle) {
        if (std::abs(normal) < Touching) return std::clamp(middle, min, max);
        return normal > 0 ? min : max;
    };
    const Geometry::Area& core = _shape.core;
    const Point middle = solid.shape->core.Centre() - _moved;
    const Point ofCore{nearest(gap.normal.x, core.min.x, core.max.x, middle.x),
        nearest(gap.normal.y, core.min.y, core.max.y, middle.y)};
    return ofCore + _moved - gap.normal * (_shape.radius + gap.distance);
}

}  // namespace Orvanta
