#pragma once

#include <memory>
#include <utility>
#include <vector>

#include "effects/BuffType.h"
#include "effects/status/ObjectActionData.h"

namespace Orvanta {

struct BuffData;

// Buffs to apply, each with how it comes to its target.
using BuffList = std::vector<std::pair<const BuffData*, ObjectActionData>>;

}  // namespace Orvanta
