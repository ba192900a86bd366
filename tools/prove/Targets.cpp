#include "Targets.h"

#include <algorithm>

namespace Orvanta {

namespace {

Vector2 Middle(Grid cell) {
    return {float(cell.X) + 0.5f, float(cell.Y)};
}

WayTo::Area AreaOf(const UserLevelData& map) {
    const int width = UserLevelData::CHUNK_SIZE_X, height = UserLevelData::CHUNK_SIZE_Y;
    const Vector2Int start = map.SpawnPointSaves.at(0).Grid;
    WayTo::Area area{start, start};
    for (const ChunkSave& chunk : map.ChunkSaves) {
        area.From.x = std::min(area.From.x, chunk.ChunkGrid.X * width);
        area.From.y = std::min(area.From.y, chunk.ChunkGrid.Y * height);
        area.To.x = std::max(area.To.x, (chunk.ChunkGrid.X + 1) * width);
        area.To.y = std::max(area.To.y, (chunk.ChunkGrid.Y + 1) * height);
    }
    const auto leadOn = [&area](const auto& connections) {
        for (const auto& each : connections) area.Doors.push_back({each.StartGrid, each.EndGrid});
    };
    leadOn(map.TeleportAreaConnections);
    leadOn(map.WaygateConnections);
    return area;
}

}  // namespace

Targets::Targets(const SoloRun& run, bool withCoins) {
    const UserLevelData& map = run.Map();
    const WayTo::Area area = AreaOf(map);
    const Vector2 goal = Middle(map.GoalAreaSaves.at(0).Grid);
    const WayTo toGoal(goal, area);
    const auto add = [&](const auto& objects) {
        for (const auto& object : objects)
            _targets.push_back({Middle(object.Grid), WayTo(Middle(object.Grid), area)});
    };
    add(map.WaygateKeySaves);
    if (withCoins) add(map.SuperCoinSaves);
    std::ranges::sort(_targets, std::greater(), [&](const Target& target) { return toGoal.From(target.Place); });
    _targets.push_back({goal, toGoal});
}

void Targets::Update(const SoloRun& run) {
    const auto isReached = [&run](const Target& target) { return (target.Place - run.Place()).Length() < 1; };
    _targets.erase(std::remove_if(_targets.begin(), _targets.end() - 1, isReached), _targets.end() - 1);
}

float Targets::Left(Vector2 place) const {
    float left = 0;
    for (const Target& target : _targets) {
        left += target.Way.From(place);
        place = target.Place;
    }
    return left;
}

}  // namespace Orvanta
