#pragma once

#include <map>
#include <vector>

#include "data/progression/MissionData.h"

namespace Orvanta {

// Something that a player did in a match, with the value that missions count.
struct MissionRecord {
    MissionMeasureType MeasureType;
    int MeasureValue;
    std::map<MissionPropertyType, int> Properties;
};
using GamePlayData = std::map<MissionType, std::vector<MissionRecord>>;

}  // namespace Orvanta
