#pragma once

#include "level/format/UserLevelData.h"
#include "world/level/Course.h"

namespace Orvanta {

// A bot alone in a map.
class LapRunner {
public:
    // Any but number 0 is clumsy: he misses most jumps.
    LapRunner(const UserLevelData& map, uint32_t number, size_t spawnPoint = 0, size_t place = 0);

    // Seconds from his first checkpoint, which is the nearest to his start, through all in their order, back to it; 0 if
    // he hasn't made it after so many.
    float RunLap(float limit);

    Vector2 Place() const { return _hero->Object().Position().xy(); }
    size_t Next() const { return _next; }  // checkpoint that he must reach
    bool IsThere() const;                  // and has, without a step

private:
    const UserLevelData& _map;
    RaceTrack _track;
    Ref<OVHeroController> _hero;
    size_t _next = 0;
};

}  // namespace Orvanta
