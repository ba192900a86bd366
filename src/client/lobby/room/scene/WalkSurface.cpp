#include "lobby/room/scene/WalkSurface.h"

#include <algorithm>
#include <cmath>
#include <deque>

namespace Orvanta {

namespace {

constexpr float TileSize = 0.25f;  // cells
constexpr float Clearance = 0.4f;  // the minimum distance in cells between a runner and walls or furniture
constexpr size_t NoTile = size_t(-1);

size_t CountTilesAlong(float length) {
    return size_t(length / TileSize);
}

}  // namespace

bool WalkSurface::Area::Contains(Vector2 point) const {
    return std::abs(point.x - Middle.x) < Size.x / 2 && std::abs(point.y - Middle.y) < Size.y / 2;
}

WalkSurface::WalkSurface(Vector2 floorSize, const std::vector<Area>& furniture)
    : _floorSize(floorSize),
      _columnCount(CountTilesAlong(floorSize.x)),
      _isTileFree(_columnCount * CountTilesAlong(floorSize.y)) {
    const Area floor{.Middle = {}, .Size = floorSize};
    const Area floorAwayFromWalls = floor.GrownBy(-Clearance);
    for (size_t tile = 0; tile < _isTileFree.size(); ++tile) {
        const Vector2 point = MiddleOf(tile);
        const auto isTooClose = [&](const Area& piece) { return piece.GrownBy(Clearance).Contains(point); };
        _isTileFree[tile] = floorAwayFromWalls.Contains(point) && std::ranges::none_of(furniture, isTooClose);
    }
}

// Returns the tile that contains the point, or the nearest tile if the point isn't on the floor.
size_t WalkSurface::TileAt(Vector2 point) const {
    const Vector2 offsetFromCorner = point + _floorSize * 0.5f;
    const auto indexAt = [](float offset, size_t tileCount) {
        return size_t(std::clamp(offset / TileSize, 0.f, float(tileCount) - 1));
    };
    const size_t rowCount = _isTileFree.size() / _columnCount;
    const size_t row = indexAt(offsetFromCorner.y, rowCount);
    const size_t column = indexAt(offsetFromCorner.x, _columnCount);
    return row * _columnCount + column;
}

Vector2 WalkSurface::MiddleOf(size_t tile) const {
    const float row = float(tile / _columnCount), column = float(tile % _columnCount);
    return Vector2{column + 0.5f, row + 0.5f} * TileSize - _floorSize * 0.5f;
}

bool WalkSurface::IsFree(Vector2 point) const {
    const Area floor{.Middle = {}, .Size = _floorSize};
    return !_isTileFree.empty() && _isTileFree[TileAt(point)] && floor.Contains(point);
}

std::optional<Vector2> WalkSurface::NearestFreePoint(Vector2 point) const {
    if (IsFree(point)) return point;
    std::optional<Vector2> nearest;
    for (size_t tile = 0; tile < _isTileFree.size(); ++tile) {
        if (!_isTileFree[tile]) continue;
        const Vector2 middle = MiddleOf(tile);
        if (!nearest || (middle - point).LengthSquared() < (*nearest - point).LengthSquared())
            nearest = middle;
    }
    return nearest;
}

// Checks the straight line at points that are at most half a tile apart.
bool WalkSurface::IsStraightPathFree(Vector2 from, Vector2 to) const {
    const int stepCount = int((to - from).Length() / (TileSize / 2)) + 1;
    for (int step = 1; step < stepCount; ++step) {
        const Vector2 point = Lerp(from, to, float(step) / float(stepCount));
        if (!IsFree(point)) return false;
    }
    return true;
}

// Returns for each tile the next one on the shortest path to the target, or NoTile if there is no path. This
// is a breadth-first search that begins at the target.
std::vector<size_t> WalkSurface::NextTilesTowards(size_t targetTile) const {
    std::vector<size_t> nextTiles(_isTileFree.size(), NoTile);
    nextTiles[targetTile] = targetTile;
    std::deque<size_t> frontier{targetTile};
    while (!frontier.empty()) {
        const size_t tile = frontier.front(), column = tile % _columnCount;
        frontier.pop_front();
        const auto visit = [&](size_t neighbour) {
            if (!_isTileFree[neighbour] || nextTiles[neighbour] != NoTile) return;
            nextTiles[neighbour] = tile;
            frontier.push_back(neighbour);
        };
        if (column > 0) visit(tile - 1);
        if (column + 1 < _columnCount) visit(tile + 1);
        if (tile >= _columnCount) visit(tile - _columnCount);
        if (tile + _columnCount < _isTileFree.size()) visit(tile + _columnCount);
    }
    return nextTiles;
}

// Shortens a path to its corners and its last point. A point is a corner if something blocks the straight
// line from the previous corner to the next point.
std::vector<Vector2> WalkSurface::CornersOf(const std::vector<Vector2>& path) const {
    std::vector<Vector2> corners;
    Vector2 lastCorner = path.front();
    for (size_t i = 1; i < path.size(); ++i) {
        if (IsStraightPathFree(lastCorner, path[i])) continue;
        lastCorner = path[i - 1];
        corners.push_back(lastCorner);
    }
    corners.push_back(path.back());
    return corners;
}

std::vector<Vector2> WalkSurface::FindPath(Vector2 from, Vector2 to) const {
    if (_isTileFree.empty()) return {};
    const size_t targetTile = TileAt(to);
    const std::vector<size_t> nextTiles = NextTilesTowards(targetTile);
    std::vector<Vector2> path{from};
    for (size_t tile = TileAt(from); tile != targetTile; tile = nextTiles[tile]) {
        if (nextTiles[tile] == NoTile) return {};  // furniture separates the two points
        path.push_back(MiddleOf(nextTiles[tile]));
    }
    path.push_back(to);
    return CornersOf(path);
}

}  // namespace Orvanta
