#pragma once

#include <string_view>

#include "data/regions/StageInfo.h"

namespace Orvanta::OVServiceEndpointFactory {

// Of the region that the player has chosen, or else of the first one.
const StageInfo& CurrentStageInfo();
// Calls from now on go there.
void SetCurrentRegion(std::string_view region);

}  // namespace Orvanta::OVServiceEndpointFactory
