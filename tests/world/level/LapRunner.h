#pragma once

#include "level/format/UserLevelData.h"
#include "world/level/Course.h"

namespace Orvanta {

// Runs a single bot through a map.
class LapRunner {
public:
    // `seed` is for the bot's random decisions. With any seed but 0 the bot misses most jumps. A spawn point
    // has places for four runners; `place` is the index of the bot's.
    LapRunner(const UserLevelData& map, uint32_t seed, size_t spawnPoint = 0, size_t place = 0);

    // Returns how many seconds a lap takes: from the checkpoint that is nearest to the start, through all
    // others in order, and back to it. Returns 0 if the bot hasn't finished after `limit` seconds.
    float RunLap(float limit);

    Vector2 Place() const { return _hero->Object().Position().xy(); }
    size_t NextCheckPoint() const { return _next; }  // index of the checkpoint that the bot must reach next
    bool IsAtNextCheckPoint() const;                 // whether the bot is within reach of that checkpoint

private:
    const UserLevelData& _map;
    RaceTrack _track;
    Ref<OVHeroController> _hero;
    size_t _next = 0;
};

}  // namespace Orvanta
