#pragma once

#include <map>
#include <vector>

#include "data/progression/MissionData.h"

namespace Orvanta {

// Something that a player did, as missions count it.
struct MissionRecord {
    MissionMeasureType MeasureType;
    int MeasureValue;
    std::map<MissionPropertyType, int> Properties;
};
using GamePlayData = std::map<MissionType, std::vector<MissionRecord>>;

}  // namespace Orvanta
