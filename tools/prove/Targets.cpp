#include "Targets.h"

#include <algorithm>
#include <cmath>

namespace Orvanta {

static Vector2 Middle(Grid cell) {
    return {float(cell.X) + 0.5f, float(cell.Y)};
}

Targets::Targets(const SoloRun& run, bool withCoins) : _terrain(run.Map()) {
    const UserLevelData& map = run.Map();
    const auto add = [this](const auto& objects) {
        for (const auto& each : objects)
            _targets.push_back({Middle(each.Grid), _terrain.To(Middle(each.Grid))});
    };
    add(map.WaygateKeySaves);
    if (withCoins) add(map.SuperCoinSaves);
    const Vector2 goal = Middle(map.GoalAreaSaves.at(0).Grid);
    const Terrain::Distances toGoal = _terrain.To(goal);
    std::ranges::sort(_targets, std::greater(),
        [&](const Target& target) { return toGoal[size_t(_terrain.CellAt(target.Place))]; });
    _targets.push_back({goal, toGoal});
}

void Targets::Update(const SoloRun& run) {
    const auto isReached = [&run](const Target& target) {  // by his body, which is 1.6 cells high
        const Vector2 away = target.Place + Vector2{0, 0.5f} - run.Place();
        return std::abs(away.x) < 0.6f && away.y > -0.2f && away.y < 1.8f;
    };
    _targets.erase(std::remove_if(_targets.begin(), _targets.end() - 1, isReached), _targets.end() - 1);
}

float Targets::Left(Vector2 place) const {
    float left = 0;
    for (const Target& target : _targets) {
        left += target.Distances[size_t(_terrain.CellAt(place))];
        place = target.Place;
    }
    return left;
}

}  // namespace Orvanta
