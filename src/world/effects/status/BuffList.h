#pragma once

#include <memory>
#include <string_view>
#include <utility>
#include <vector>

#include "effects/status/ObjectActionData.h"

namespace Orvanta {

enum class BuffType;
struct BuffData;

// Buffs to apply, each with the data of this application.
using BuffList = std::vector<std::pair<const BuffData*, ObjectActionData>>;

// Returns the buffs that a skill gives to a target, starting now. `id` and `duration` are the names of the
// parameters with a buff's id and duration.
BuffList BuffsOfSkill(int skillId, int skillLevel, NetworkId target, NetworkId owner = {},
    std::string_view id = "buff_id", std::string_view duration = "buff_duration");

}  // namespace Orvanta
