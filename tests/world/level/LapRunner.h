#pragma once

#include <map>
#include <random>

#include "level/format/UserLevelData.h"
#include "world/level/Course.h"

namespace Orvanta {

// A runner in a map who is led round as bots are: he runs, and turns and jumps where the map says so.
class LapRunner {
public:
    // A clumsy one, any but number 0, jumps only at every third chance.
    LapRunner(const UserLevelData& map, uint32_t number, size_t spawnPoint = 0, size_t place = 0);

    // Seconds from his first checkpoint, which is the nearest to his start, through all in their order, back to it; 0 if
    // he hasn't made it after so many.
    float RunLap(float limit);

    Vector2 Place() const { return _track.Place().xy(); }
    size_t Next() const { return _next; }  // checkpoint that he must reach

private:
    void ObeyTriggers(float now);

    const UserLevelData& _map;
    RaceTrack _track;
    size_t _next = 0;
    std::map<const UserBotTriggerSave*, float> _ignoredUntil;
    const bool _clumsy;
    std::mt19937 _random;
};

}  // namespace Orvanta
