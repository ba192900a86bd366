#include "world/level/LapRunner.h"

#include <algorithm>

#include "level/spawner/LevelSpawner.h"
#include "level/spawner/OVSpawnPoint.h"
#include "objects/GameObject.h"

namespace Orvanta {

namespace {

Vector2 Corner(Grid cell) {
    return {float(cell.X), float(cell.Y)};
}

Vector2 Center(const UserCheckPointSave& checkPoint) {
    return Corner(checkPoint.Grid) + Vector2{0.5f, 0.5f};
}

}  // namespace

LapRunner::LapRunner(const UserLevelData& map, uint32_t number, size_t spawnPoint, size_t place)
    : _map(map),
      _track(map),
      _clumsy(number > 0),
      _random(number) {
    _track.Start(_track.On(0, [&] {
        const auto points = _track.Level().Object().GetAll<OVSpawnPoint>();
        return points.at(spawnPoint)->ChildPoints.at(place)->Position();
    }));
    _track.Enter(GamePhase::Running);
    const auto away = [this](const UserCheckPointSave& one) { return (Place() - Center(one)).Length(); };
    _next = size_t(std::ranges::min_element(map.CheckPointSaves, {}, away) - map.CheckPointSaves.begin());
    _track.Hold(map.SpawnPointSaves.at(spawnPoint).Direction == SpawnPointDirection::Left ? -1 : 1);
}

float LapRunner::RunLap(float limit) {
    const int count = int(_map.CheckPointSaves.size());
    int reached = 0;
    float first = 0;
    for (float now = 0; now < limit; now += 1 / 60.f) {
        ObeyTriggers(now);
        _track.Run();
        const UserCheckPointSave& next = _map.CheckPointSaves[_next];
        if ((Place() - Center(next)).Length() >= 0.75f * float(next.CheckPointSize)) continue;
        if (reached == 0) first = now;
        if (reached++ == count) return now - first;
        _next = (_next + 1) % _map.CheckPointSaves.size();
    }
    return 0;
}

// A trigger is one cell large and stands on the lower edge of its own.
void LapRunner::ObeyTriggers(float now) {
    for (const UserBotTriggerSave& trigger : _map.BotTriggerSaves) {
        const Vector2 away = Place() - Corner(trigger.Grid) - Vector2{0.5f, 0};
        const bool touches = std::abs(away.x) < 0.5f + 0.35f && away.y < 0.5f && away.y > -0.5f - 1.6f;
        if (!touches || now < _ignoredUntil[&trigger]) continue;
        _ignoredUntil[&trigger] = now + trigger.Cooldown;
        if (trigger.BotTriggerType == BotTriggerType::Left) _track.Hold(-1);
        if (trigger.BotTriggerType == BotTriggerType::Right) _track.Hold(1);
        if (trigger.BotTriggerType == BotTriggerType::Jump && (!_clumsy || _random() % 3 == 0)) _track.Jump();
    }
}

}  // namespace Orvanta
