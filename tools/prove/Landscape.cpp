/*
 * Estimates how far each cell of a map is from a target. The constructor gives each cell a cost,
 * based on the map's tiles and on collision queries, so the map's objects must already exist in
 * the collision world. DistancesTo then runs Dijkstra's algorithm backwards from the target. Cells
 * are numbered row by row from the lower left, and both parts rely on this order.
 */
#include "Landscape.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <queue>

#include "collision/Queries.h"

namespace Orvanta {

namespace {

// Almost never passable, but finite, so that distances through it can still be compared.
constexpr float SolidCost = 2000;
constexpr float OpenableCost = 20;  // doors, coloured and blinking blocks, and blocks that can be pushed
constexpr float HighCost = 4;       // cells that runners can hardly reach
constexpr int JumpHeight = 7;       // up to this height above the ground, in cells, runners can jump

// CellAt maps this point back to the same cell, because 0.5 + 0.2 is still below 1.
Vector2 Center(Vector2Int cell) {
    return {float(cell.x) + 0.5f, float(cell.y) + 0.5f};
}

}  // namespace

Landscape::Landscape(const UserLevelData& map)
    : _lowerLeft(map.SpawnPointSaves.at(0).Grid),
      _upperRight(_lowerLeft) {
    constexpr Vector2Int chunk{UserLevelData::CHUNK_SIZE_X, UserLevelData::CHUNK_SIZE_Y};
    for (const ChunkSave& each : map.ChunkSaves)
        for (const TileSave& tile : each.TileSaves) Include(tile.Grid);
    // Adds a chunk of free space above, so that ways over the highest tiles are possible.
    Include(_upperRight + Vector2Int{0, chunk.y});
    _width = _upperRight.x - _lowerLeft.x + 1;
    _cost.resize(size_t(_width * (_upperRight.y - _lowerLeft.y + 1)));

    // Tells the ground, which always blocks the way, from other solid objects, which may open.
    std::vector<bool> isGround(_cost.size());
    for (const ChunkSave& each : map.ChunkSaves)
        for (const TileSave& tile : each.TileSaves)
            if (tile.TileType == TileBlockType::Block) isGround[size_t(CellAt(Center(tile.Grid)))] = true;
    // For each column, the height above the last solid cell. Rows are visited upwards, so this
    // always describes the cell below. Over ground in row 0, rows 1 to 7 cost 1 and row 8 costs 4.
    // Columns start at the limit, so cells over an abyss are expensive from the first row on.
    std::vector<int> heights(size_t(_width), JumpHeight);
    for (int cell = 0; cell < int(_cost.size()); ++cell) {
        const Vector3 middle = Center(PositionOf(cell));
        const bool isTile = isGround[size_t(cell)];
        const bool isSolid = isTile || CheckBox(middle + Vector3{0, 0.4f}, {0.05f, 0.05f}, "Ground");
        int& height = heights[size_t(cell % _width)];
        height = isSolid ? 0 : height + 1;
        _cost[size_t(cell)] = isTile                ? SolidCost
                              : isSolid             ? OpenableCost
                              : height > JumpHeight ? HighCost
                                                    : 1;
    }

    const auto addDoors = [this](const auto& connections) {
        for (const auto& each : connections)
            _doors.emplace_back(CellAt(Center(each.StartGrid)), CellAt(Center(each.EndGrid)));
    };
    addDoors(map.TeleportAreaConnections);
    addDoors(map.WaygateConnections);
}

void Landscape::Include(Vector2Int cell) {
    _lowerLeft = {std::min(_lowerLeft.x, cell.x), std::min(_lowerLeft.y, cell.y)};
    _upperRight = {std::max(_upperRight.x, cell.x), std::max(_upperRight.y, cell.y)};
}

int Landscape::CellAt(Vector2 position) const {
    const int x = std::clamp(int(std::floor(position.x)), _lowerLeft.x, _upperRight.x) - _lowerLeft.x;
    // Positions up to 0.2 below a cell's edge count as that cell: 2.9 is in row 3. Positions
    // outside of the map get the nearest cell.
    const int y = std::clamp(int(std::floor(position.y + 0.2f)), _lowerLeft.y, _upperRight.y) - _lowerLeft.y;
    return y * _width + x;
}

Landscape::Distances Landscape::DistancesTo(Vector2 position) const {
    Distances distances(_cost.size(), std::numeric_limits<float>::infinity());
    using Reached = std::pair<float, int>;
    std::priority_queue<Reached, std::vector<Reached>, std::greater<>> next;
    const auto reach = [&](int cell, float distance) {
        // Equal distances are refused too, or else cells would be queued again without any gain.
        if (distance >= distances[size_t(cell)]) return;
        distances[size_t(cell)] = distance;
        next.emplace(distance, cell);
    };
    reach(CellAt(position), 0);
    while (!next.empty()) {
        const auto [distance, cell] = next.top();
        next.pop();
        // A cell stays in the queue with its old distance when a shorter way is found. Such
        // entries are skipped.
        if (distance > distances[size_t(cell)]) continue;
        // Doors are followed from exit to entrance, because the search goes backwards. Passing one
        // costs 1, however far apart its ends are.
        for (const auto& [entrance, exit] : _doors)
            if (exit == cell) reach(entrance, distance + 1);
        for (const Vector2Int side : {Vector2Int{-1, 0}, {1, 0}, {0, -1}, {0, 1}}) {
            const Vector2Int beside = PositionOf(cell) + side;
            if (beside.x < _lowerLeft.x || beside.x > _upperRight.x || beside.y < _lowerLeft.y ||
                beside.y > _upperRight.y)
                continue;
            const int from = CellAt(Center(beside));
            // The search goes backwards from the target, so this way leads up.
            const float climb = side.y < 0 ? 1.5f : 1;
            // The cost is that of the cell that a runner leaves, so the target's own cell is free.
            // Climbing out of an openable block costs 1.5 * 20 = 30.
            reach(from, distance + climb * _cost[size_t(from)]);
        }
    }
    return distances;
}

}  // namespace Orvanta
