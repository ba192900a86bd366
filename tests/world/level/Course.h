#pragma once

#include "world/level/RaceTrack.h"

namespace Orvanta {

// Flat ground with things on it, the same on all peers; the runner starts on the left of them.
struct Course : RaceTrack {
    explicit Course(UserLevelData objects, int clients = 0, LineQuality quality = {})
        : RaceTrack((objects.ThemeID = 1, objects), clients, quality) {
        Box({-20, -1}, {20, 0});
        Start({-5, 0});
        Run(20);
    }
};

}  // namespace Orvanta
