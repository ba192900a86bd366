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

// Returns the buffs that a skill gives to a target, starting now. The parameters of the skill contain a list
// of buffs; `id` and `duration` name the members of its entries that contain a buff's id and its duration in
// seconds.
BuffList BuffsOfSkill(int skillId, int skillLevel, NetworkId target, NetworkId owner = {},
    std::string_view id = "buff_id", std::string_view duration = "buff_duration");

}  // namespace Orvanta
