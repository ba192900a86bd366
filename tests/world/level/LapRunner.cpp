/*
 * Lets a bot run through a map and measures its lap time. The constructor spawns the bot and its
 * runner for the same player, starts the race and picks the nearest checkpoint as the first goal.
 * RunLap then advances the track tick by tick and moves `_next` on whenever the runner gets within
 * reach of it.
 */
#include "world/level/LapRunner.h"

#include <algorithm>

#include "agents/bots/Bot.h"
#include "core/Random.h"
#include "level/spawner/LevelSpawner.h"
#include "level/spawner/OVSpawnPoint.h"
#include "network/NetworkObject.h"
#include "objects/GameObject.h"

namespace Orvanta {

namespace {

Vector2 Center(const UserCheckPointSave& checkPoint) {
    return {float(checkPoint.Grid.X) + 0.5f, float(checkPoint.Grid.Y) + 0.5f};
}

}  // namespace

LapRunner::LapRunner(const UserLevelData& map, uint32_t seed, size_t spawnPoint, size_t place)
    : _map(map),
      _track(map) {
    _track.OnHost([&] {
        RulesRandom() = Random(seed);
        const auto points = _track.Level().Object().GetAll<OVSpawnPoint>();
        // `at` throws if either index is out of range, so a wrong spawn point or place doesn't go
        // unnoticed.
        const GameObject& start = *points.at(spawnPoint)->ChildPoints.at(place);
        const PlayerRef player = PlayerRef::FromId(10);
        NetworkRunner& session = _track.Session().Host();
        session.Spawn("templates/bot", {}, {}, player, [&](NetworkObject& object) {
            object.Object().Get<Bot>()->ButtonSkipChance = seed > 0 ? 1.f : 0.f;
        });
        NetworkObject* runner = session.Spawn("templates/runners/dozavi", start.Position(), start.Rotation(),
            player, [](NetworkObject& object) { object.Object().Get<OVHeroController>()->DataID = 1; });
        _hero = runner->Object().Get<OVHeroController>();
    });
    _track.EnterPhase(GamePhase::Running);
    const auto distanceTo = [this](const UserCheckPointSave& checkPoint) {
        return (Place() - Center(checkPoint)).Length();
    };
    // Turns the found position into an index. The map needs at least one checkpoint, as the list
    // is indexed with `_next` later.
    _next =
        size_t(std::ranges::min_element(map.CheckPointSaves, {}, distanceTo) - map.CheckPointSaves.begin());
}

bool LapRunner::IsAtNextCheckPoint() const {
    const UserCheckPointSave& next = _map.CheckPointSaves[_next];
    // The reach grows with the checkpoint: with a size of 2, it is 1.5 from the center.
    return (Place() - Center(next)).Length() < 0.75f * float(next.CheckPointSize);
}

float LapRunner::RunLap(float limit) {
    const int count = int(_map.CheckPointSaves.size());
    int reached = 0;
    float firstReachedAt = 0;
    for (float seconds = 0; seconds < limit; seconds += 1 / 60.f) {
        _track.OnHost([&] { _hero->CurrentHp = 100; });  // here, nothing would respawn a dead runner
        _track.RunTicks();
        if (!IsAtNextCheckPoint()) continue;
        // The way from the start to the first checkpoint isn't part of the lap.
        if (reached == 0) firstReachedAt = seconds;
        // Compares before counting. With three checkpoints, the fourth arrival finds `reached` at
        // 3 and ends the lap, back at the first one.
        if (reached++ == count) return seconds - firstReachedAt;
        _next = (_next + 1) % _map.CheckPointSaves.size();
    }
    return 0;
}

}  // namespace Orvanta
