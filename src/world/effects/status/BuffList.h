#pragma once

#include <memory>
#include <string_view>
#include <utility>
#include <vector>

#include "effects/status/ObjectActionData.h"

namespace Orvanta {

enum class BuffType;
struct BuffData;

// Buffs that will be applied. Each has its table row, and data such as the target and the end of the buff.
using BuffList = std::vector<std::pair<const BuffData*, ObjectActionData>>;

// Returns the buffs from the skill's list "buffs", ready to be applied to `target` now. In each entry of the
// list, the field `idField` contains the id of a buff, and `durationField` its duration in seconds. The name
// of a nested field contains a dot: "stats.buff_id".
BuffList BuffsOfSkill(int skillId, int skillLevel, NetworkId target, NetworkId owner = {},
    std::string_view idField = "buff_id", std::string_view durationField = "buff_duration");

}  // namespace Orvanta
