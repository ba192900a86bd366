#include "lobby/room/scene/WalkSurface.h"

#include <algorithm>
#include <cmath>
#include <deque>

namespace Orvanta {

namespace {

constexpr float TileSize = 0.25f;
constexpr float Clearance = 0.4f;  // the minimum distance in cells between a runner and walls or furniture
constexpr size_t Unreached = size_t(-1);

}  // namespace

bool WalkSurface::Area::Contains(Vector2 point, float margin) const {
    return std::abs(point.x - Middle.x) < Size.x / 2 + margin &&
           std::abs(point.y - Middle.y) < Size.y / 2 + margin;
}

WalkSurface::WalkSurface(Vector2 floor, const std::vector<Area>& furniture)
    : _floor(floor),
      _columns(size_t(floor.x / TileSize)),
      _free(_columns * size_t(floor.y / TileSize)) {
    const Area walls{{}, floor};
    for (size_t tile = 0; tile < _free.size(); ++tile) {
        const Vector2 middle = MiddleOf(tile);
        _free[tile] = walls.Contains(middle, -Clearance) &&
                      std::ranges::none_of(furniture,
                          [middle](const Area& piece) { return piece.Contains(middle, Clearance); });
    }
}

size_t WalkSurface::TileAt(Vector2 point) const {
    const Vector2 corner = point + _floor * 0.5f;
    const auto indexOf = [](float offset, size_t count) {
        return size_t(std::clamp(offset / TileSize, 0.f, float(count) - 1));
    };
    return indexOf(corner.y, _free.size() / _columns) * _columns + indexOf(corner.x, _columns);
}

Vector2 WalkSurface::MiddleOf(size_t tile) const {
    return Vector2{float(tile % _columns) + 0.5f, float(tile / _columns) + 0.5f} * TileSize - _floor * 0.5f;
}

bool WalkSurface::IsFree(Vector2 point) const {
    return !_free.empty() && _free[TileAt(point)] && Area{{}, _floor}.Contains(point, 0);
}

std::optional<Vector2> WalkSurface::Nearest(Vector2 point) const {
    if (IsFree(point)) return point;
    std::optional<Vector2> nearest;
    for (size_t tile = 0; tile < _free.size(); ++tile) {
        const Vector2 middle = MiddleOf(tile);
        if (_free[tile] &&
            (!nearest || (middle - point).LengthSquared() < (*nearest - point).LengthSquared()))
            nearest = middle;
    }
    return nearest;
}

bool WalkSurface::IsClear(Vector2 from, Vector2 to) const {
    const int steps = int((to - from).Length() / (TileSize / 2)) + 1;
    for (int i = 1; i < steps; ++i)
        if (!IsFree(Lerp(from, to, float(i) / float(steps)))) return false;
    return true;
}

// Returns for each tile the next one on the shortest path to the target. This is a breadth-first search.
std::vector<size_t> WalkSurface::StepsTo(size_t target) const {
    std::vector<size_t> next(_free.size(), Unreached);
    next[target] = target;
    for (std::deque<size_t> frontier{target}; !frontier.empty(); frontier.pop_front()) {
        const size_t tile = frontier.front(), column = tile % _columns;
        const auto reach = [&](size_t neighbour) {
            if (neighbour >= _free.size() || !_free[neighbour] || next[neighbour] != Unreached) return;
            next[neighbour] = tile;
            frontier.push_back(neighbour);
        };
        if (column > 0) reach(tile - 1);
        if (column + 1 < _columns) reach(tile + 1);
        reach(tile - _columns);
        reach(tile + _columns);
    }
    return next;
}

std::vector<Vector2> WalkSurface::FindPath(Vector2 from, Vector2 to) const {
    if (_free.empty()) return {};
    const size_t target = TileAt(to);
    const std::vector<size_t> next = StepsTo(target);
    std::vector<Vector2> path;
    Vector2 corner = from, lastVisible = from;
    for (size_t tile = TileAt(from); tile != target; tile = next[tile]) {
        if (next[tile] == Unreached) return {};  // furniture blocks the way
        const Vector2 nextPoint = MiddleOf(next[tile]);
        if (!IsClear(corner, nextPoint)) path.push_back(corner = lastVisible);
        lastVisible = nextPoint;
    }
    if (!IsClear(corner, to)) path.push_back(lastVisible);
    path.push_back(to);
    return path;
}

}  // namespace Orvanta
