#include "collision/Slide.h"

#include "collision/CollisionSpace.h"
#include "objects/GameObject.h"

namespace Orvanta {

using Geometry::Grid;
using Geometry::Obstacle;
using Geometry::Point;
using Geometry::Shape;

namespace {

constexpr double Nothing = 1e-12;  // a speed towards something that is only rounding
constexpr double Touching = 1e-7;  // beyond the skin
constexpr int MostTurns = 6;       // of one move
constexpr double Upright = 0.3;    // from this upward part of a normal on it is below, or else at the sides
constexpr double FurthestWayOut = 8;
constexpr double Unlimited = std::numeric_limits<double>::infinity();

CollisionFlags FlagOf(Point normal) {
    if (normal.y > Upright) return CollisionFlags::Below;
    if (normal.y < -Upright) return CollisionFlags::Above;
    return CollisionFlags::Sides;
}

}  // namespace

void Slide::Move(const Collider& mover, Point path) {
    _mover = &mover;
    _shape = mover.WorldShape();
    _moved = {};
    _flags = CollisionFlags::None;
    _touches.clear();
    if (!_shape.IsFinite() || !std::isfinite(path.x + path.y)) return;

    const double reach = path.Length() * 2 + stepHeight + 2 * skin;
    LookAround(reach);
    GetOut();
    if (_moved != Point{}) LookAround(reach);
    const Point start = _moved;
    const bool staysDown = path.y <= 0 && StandsOnGround();

    SlideAlong(path);
    if (stepHeight > 0 && staysDown && _flags & CollisionFlags::Sides) ClimbStep(start, path);
    if (staysDown) FollowGround(std::abs(_moved.x - start.x));

    // Two steep faces can hold a mover between them.
    const bool isHeld = path.y < 0 && start.y - _moved.y < -0.05 * path.y;
    for (const Touch& touch : _touches)
        if (isHeld && touch.normal.y > Nothing) _flags |= CollisionFlags::Below;
}

void Slide::LookAround(double reach) {
    _solids.clear();
    CollisionSpace& space = Collisions();
    space.Grid().Visit(_shape.Moved(_moved).Outer().Grown(reach),
        space.Matrix.MetBy(_mover->Object().GetLayer()), [&](const Grid::Placed& placed) {
            Collider& other = *placed.collider;
            if (placed.trigger || other.Object().IsInside(_mover->Object()) || _mover->Ignores(other)) return;
            _solids.push_back({&other, placed.shape.core.Centre(), Obstacle(placed.shape, _shape)});
        });
}

bool Slide::StandsOnGround() const {
    return std::any_of(_solids.begin(), _solids.end(), [&](const Solid& solid) {
        const Obstacle::Gap gap = solid.obstacle.GapAt(_moved);
        return gap.distance < 2 * skin && gap.normal.y >= walkable;
    });
}

// --- starting inside a solid

void Slide::GetOut() {
    std::vector<Point> ways;
    for (const Solid& solid : _solids) {
        const Obstacle::Gap gap = solid.obstacle.GapAt(_moved);
        if (gap.distance >= skin / 2) continue;
        if (ways.empty()) ways = {{0, 1}, {-1, 0}, {1, 0}, {0, -1}};  // up, if no other is shorter
        if (gap.normal.y < walkable) ways.push_back(gap.normal);
    }
    if (ways.empty()) return;
    for (const double reach : {1., FurthestWayOut}) {
        LookAround(reach + skin);
        double shortest = reach;
        Point out;
        for (const Point way : ways) {
            const double length = WayOut(way, shortest);
            if (length >= shortest - Touching) continue;
            shortest = length;
            out = way * length;
        }
        _moved += out;
        if (out != Point{}) return;
    }
}

double Slide::WayOut(Point direction, double longest) const {
    constexpr double beyond = 1e4;  // longer than any solid
    double length = 0;
    while (length < longest) {
        const Point at = _moved + direction * length;
        const auto around = std::find_if(_solids.begin(), _solids.end(),
            [&](const Solid& solid) { return solid.obstacle.GapAt(at).distance < skin / 2; });
        if (around == _solids.end()) break;
        // It ends where somebody who comes from the other side would meet it.
        const Point back = direction * -beyond;
        length += beyond * (1 - around->obstacle.Meet(at - back, back, skin, 1).time);
    }
    return length;
}

// --- on the way

bool Slide::IsInTheWay(const Solid& solid, Point way) const {
    return bool(solid.obstacle.Meet(_moved, way, skin / 2, Unlimited));
}

Obstacle::Meeting Slide::FirstMeeting(Point way) const {
    Obstacle::Meeting first;
    for (const Solid& solid : _solids) {
        const double until = std::min(first.time, 1.);
        const Obstacle::Meeting meeting = solid.obstacle.Meet(_moved, way, skin, until);
        // Of two at once the higher ground counts, in whatever order they come.
        if (!meeting || (meeting.time == first.time && meeting.normal.y <= first.normal.y)) continue;
        if (IsInTheWay(solid, way)) first = meeting;
    }
    return first;
}

void Slide::SlideAlong(Point way) {
    for (int turn = 0; turn < MostTurns && Dot(way, way) > Nothing * Nothing; ++turn) {
        const Obstacle::Meeting meeting = FirstMeeting(way);
        if (!meeting) {
            _moved += way;
            return;
        }
        _moved += way * meeting.time;
        Feel(way);
        way = way * (1 - meeting.time);
        const Point normal = meeting.normal;
        if (normal.y >= walkable)
            way = {way.x, -way.x * normal.x / normal.y};  // as fast along the level as before
        else
            way -= normal * Dot(way, normal);
    }
}

void Slide::FollowGround(double distance) {
    const double steepest = std::sqrt(1 - walkable * walkable) / walkable;
    const Point down{0, -steepest * distance - skin};
    const Obstacle::Meeting ground = FirstMeeting(down);
    if (!ground || ground.normal.y < walkable) return;
    _moved += down * ground.time;
    Feel(down);
}

void Slide::ClimbStep(Point start, Point path) {
    const Point blocked = _moved;
    const Point up{0, stepHeight};
    _moved = start;
    const Obstacle::Meeting ceiling = FirstMeeting(up);
    const double height = stepHeight * std::min(ceiling.time, 1.);
    _moved.y += height;
    const Point ahead{path.x, 0};
    const Obstacle::Meeting wall = FirstMeeting(ahead);
    _moved += ahead * std::min(wall.time, 1.);
    const Point down{0, -height};
    const Obstacle::Meeting ground = FirstMeeting(down);
    const bool isFurther = std::abs(_moved.x - start.x) > std::abs(blocked.x - start.x) + Touching;
    if (isFurther && ground && ground.normal.y >= walkable) {
        _moved += down * ground.time;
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
    // The part of the mover's core that is closest to the solid; of a side that lies flat, what is next to its middle.
    const auto nearest = [](double normal, double min, double max, double middle) {
        if (std::abs(normal) < Touching) return std::clamp(middle, min, max);
        return normal > 0 ? min : max;
    };
    const Geometry::Area& core = _shape.core;
    const Point ofCore{nearest(gap.normal.x, core.min.x, core.max.x, solid.middle.x - _moved.x),
        nearest(gap.normal.y, core.min.y, core.max.y, solid.middle.y - _moved.y)};
    return ofCore + _moved - gap.normal * (_shape.radius + gap.distance);
}

}  // namespace Orvanta
