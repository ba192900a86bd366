#pragma once

#include <map>
#include <vector>

#include "data/progression/MissionData.h"

namespace Orvanta {

// A result of a player in a match, such as a hit or a distance. Missions count these results.
struct MissionRecord {
    MissionMeasureType MeasureType;
    int MeasureValue;
    std::map<MissionPropertyType, int> Properties;
};
using GamePlayData = std::map<MissionType, std::vector<MissionRecord>>;

}  // namespace Orvanta
