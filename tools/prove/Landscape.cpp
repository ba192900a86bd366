#include "Landscape.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <queue>

#include "collision/Queries.h"

namespace Orvanta {

namespace {

// Almost never passable, but finite, so that distances through it can still be compared.
constexpr float Solid = 2000;
constexpr float MayOpen = 20;  // doors, coloured and blinking blocks, and blocks that can be pushed
constexpr float High = 4;      // cells that runners can hardly reach
constexpr int Jump = 7;        // up to this height above the ground, in cells, runners can jump

Vector2 Center(Vector2Int cell) {
    return {float(cell.x) + 0.5f, float(cell.y) + 0.5f};
}

}  // namespace

Landscape::Landscape(const UserLevelData& map) : _from(map.SpawnPointSaves.at(0).Grid), _to(_from) {
    constexpr Vector2Int chunk{UserLevelData::CHUNK_SIZE_X, UserLevelData::CHUNK_SIZE_Y};
    for (const ChunkSave& each : map.ChunkSaves)
        for (const TileSave& tile : each.TileSaves) Include(tile.Grid);
    Include(_to + Vector2Int{0, chunk.y});
    _width = _to.x - _from.x + 1;
    _cost.resize(size_t(_width * (_to.y - _from.y + 1)));

    // The maps only contain the surface of the ground, so its inside is found by this array and by a
    // collision test.
    std::vector<bool> isGround(_cost.size());
    for (const ChunkSave& each : map.ChunkSaves)
        for (const TileSave& tile : each.TileSaves)
            if (tile.TileType == TileBlockType::Block) isGround[size_t(CellAt(Center(tile.Grid)))] = true;
    std::vector<int> heights(size_t(_width), Jump);
    for (int cell = 0; cell < int(_cost.size()); ++cell) {
        const Vector3 middle = Center(PlaceOf(cell));
        const bool isTile = isGround[size_t(cell)];
        const bool isSolid = isTile || CheckBox(middle + Vector3{0, 0.4f}, {0.05f, 0.05f}, "Ground");
        int& height = heights[size_t(cell % _width)];
        height = isSolid ? 0 : height + 1;
        _cost[size_t(cell)] = isTile ? Solid : isSolid ? MayOpen : height > Jump ? High : 1;
    }

    const auto addDoors = [this](const auto& connections) {
        for (const auto& each : connections)
            _doors.emplace_back(CellAt(Center(each.StartGrid)), CellAt(Center(each.EndGrid)));
    };
    addDoors(map.TeleportAreaConnections);
    addDoors(map.WaygateConnections);
}

void Landscape::Include(Vector2Int cell) {
    _from = {std::min(_from.x, cell.x), std::min(_from.y, cell.y)};
    _to = {std::max(_to.x, cell.x), std::max(_to.y, cell.y)};
}

int Landscape::CellAt(Vector2 place) const {
    const int x = std::clamp(int(std::floor(place.x)), _from.x, _to.x) - _from.x;
    const int y = std::clamp(int(std::floor(place.y + 0.2f)), _from.y, _to.y) - _from.y;
    return y * _width + x;
}

Landscape::Distances Landscape::To(Vector2 place) const {
    Distances distances(_cost.size(), std::numeric_limits<float>::infinity());
    using Reached = std::pair<float, int>;
    std::priority_queue<Reached, std::vector<Reached>, std::greater<>> next;
    const auto reach = [&](int cell, float distance) {
        if (distance >= distances[size_t(cell)]) return;
        distances[size_t(cell)] = distance;
        next.emplace(distance, cell);
    };
    reach(CellAt(place), 0);
    while (!next.empty()) {
        const auto [distance, cell] = next.top();
        next.pop();
        if (distance > distances[size_t(cell)]) continue;
        for (const auto& [entrance, exit] : _doors)
            if (exit == cell) reach(entrance, distance + 1);
        for (const Vector2Int side : {Vector2Int{-1, 0}, {1, 0}, {0, -1}, {0, 1}}) {
            const Vector2Int beside = PlaceOf(cell) + side;
            if (beside.x < _from.x || beside.x > _to.x || beside.y < _from.y || beside.y > _to.y) continue;
            const int from = CellAt(Center(beside));
            // The search goes backwards from the target, so this way leads up.
            const float climb = side.y < 0 ? 1.5f : 1;
            reach(from, distance + climb * _cost[size_t(from)]);
        }
    }
    return distances;
}

}  // namespace Orvanta
