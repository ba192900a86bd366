#include "Targets.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace Orvanta {

Targets::Targets(const SoloRun& run, bool withCoins) : _landscape(run.Map()) {
    const UserLevelData& map = run.Map();
    for (const UserCheckPointSave& each : map.CheckPointSaves) _targets.push_back(TargetAt(each.Grid));
    _targets.push_back(TargetAt(map.GoalAreaSaves.at(0).Grid));
    for (const UserWaygateKeySave& each : map.WaygateKeySaves) Insert(TargetAt(each.Grid), run.Place());
    if (!withCoins) return;
    for (const UserSuperCoinSave& each : map.SuperCoinSaves) Insert(TargetAt(each.Grid), run.Place());
}

Targets::Target Targets::TargetAt(Grid cell) const {
    const Vector2 place{float(cell.X) + 0.5f, float(cell.Y)};
    return {place, _landscape.DistancesTo(place)};
}

// Inserts the target where it lengthens the way least.
void Targets::Insert(const Target& target, Vector2 start) {
    std::pair<float, size_t> best{std::numeric_limits<float>::infinity(), 0};
    for (size_t place = 0; place < _targets.size(); ++place) {
        _targets.insert(_targets.begin() + long(place), target);
        best = std::min(best, {RemainingDistance(start), place});
        _targets.erase(_targets.begin() + long(place));
    }
    _targets.insert(_targets.begin() + long(best.second), target);
}

void Targets::Update(const SoloRun& run) {
    const auto isReached = [&run](const Target& target) {  // the runner's body is 1.6 cells high
        const Vector2 away = target.Place + Vector2{0, 0.5f} - run.Place();
        return std::abs(away.x) < 0.6f && away.y > -0.2f && away.y < 1.8f;
    };
    _targets.erase(std::remove_if(_targets.begin(), _targets.end() - 1, isReached), _targets.end() - 1);
}

float Targets::RemainingDistance(Vector2 place) const {
    float distance = 0;
    for (const Target& target : _targets) {
        distance += target.Distances[size_t(_landscape.CellAt(place))];
        place = target.Place;
    }
    return distance;
}

}  // namespace Orvanta
