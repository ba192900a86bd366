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
// of buffs. `idField` and `durationField` are the names of the fields that contain a buff's id and its
// duration in seconds. "stats.buff_id" is the field buff_id of the record `stats`.
BuffList BuffsOfSkill(int skillId, int skillLevel, NetworkId target, NetworkId owner = {},
    std::string_view idField = "buff_id", std::string_view durationField = "buff_duration");

}  // namespace Orvanta
