/*
 * Keeps the list of places still to be reached and estimates the way through them. The checkpoints
 * and the goal form the initial order; keys and coins are then fitted in between. Each target
 * carries its own table of distances, so an estimate is one lookup per target.
 */
#include "Targets.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace Orvanta {

Targets::Targets(const SoloRun& run, bool withCoins) : _landscape(run.Map()) {
    const UserLevelData& map = run.Map();
    for (const UserCheckPointSave& each : map.CheckPointSaves) _targets.push_back(TargetAt(each.Grid));
    _targets.push_back(TargetAt(map.GoalAreaSaves.at(0).Grid));
    for (const UserWaygateKeySave& each : map.WaygateKeySaves) Insert(TargetAt(each.Grid), run.Position());
    if (!withCoins) return;
    for (const UserSuperCoinSave& each : map.SuperCoinSaves) Insert(TargetAt(each.Grid), run.Position());
}

Targets::Target Targets::TargetAt(Grid cell) const {
    const Vector2 position{float(cell.X) + 0.5f, float(cell.Y)};
    return {position, _landscape.DistancesTo(position)};
}

// Inserts the target where it lengthens the way least.
void Targets::Insert(const Target& target, Vector2 start) {
    // The index stays below the size, so nothing gets behind the goal. Equal distances go to the
    // lower index.
    std::pair<float, size_t> best{std::numeric_limits<float>::infinity(), 0};
    for (size_t index = 0; index < _targets.size(); ++index) {
        _targets.insert(_targets.begin() + long(index), target);
        best = std::min(best, {RemainingDistance(start), index});
        _targets.erase(_targets.begin() + long(index));
    }
    _targets.insert(_targets.begin() + long(best.second), target);
}

void Targets::Update(const SoloRun& run) {
    // The runner's position may be from 1.3 cells below the target's to 0.7 above it.
    const auto isReached = [&run](const Target& target) {  // the runner's body is 1.6 cells high
        const Vector2 away = target.Position + Vector2{0, 0.5f} - run.Position();
        return std::abs(away.x) < 0.6f && away.y > -0.2f && away.y < 1.8f;
    };
    // The goal at the end is never removed, so the list doesn't become empty.
    _targets.erase(std::remove_if(_targets.begin(), _targets.end() - 1, isReached), _targets.end() - 1);
}

float Targets::RemainingDistance(Vector2 position) const {
    float distance = 0;
    for (const Target& target : _targets) {
        distance += target.Distances[size_t(_landscape.CellAt(position))];
        position = target.Position;
    }
    return distance;
}

}  // namespace Orvanta
