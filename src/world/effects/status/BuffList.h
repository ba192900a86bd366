#pragma once

#include <memory>
#include <string_view>
#include <utility>
#include <vector>

#include "effects/status/ObjectActionData.h"

namespace Orvanta {

enum class BuffType;
struct BuffData;

// Buffs to apply, each with how it comes to its target.
using BuffList = std::vector<std::pair<const BuffData*, ObjectActionData>>;

// The buffs that a skill has for somebody from now on, by the names that they and their times have there.
BuffList BuffsOfSkill(int skillId, int skillLevel, NetworkId target, NetworkId owner = {},
    std::string_view id = "buff_id", std::string_view duration = "buff_duration");

}  // namespace Orvanta
