#pragma once

#include <map>
#include <vector>

#include "data/progression/MissionData.h"

namespace Orvanta {

// A measured value of what a player did in a match, for missions.
struct MissionRecord {
    MissionMeasureType MeasureType;
    int MeasureValue;
    std::map<MissionPropertyType, int> Properties;
};
using GamePlayData = std::map<MissionType, std::vector<MissionRecord>>;

}  // namespace Orvanta
