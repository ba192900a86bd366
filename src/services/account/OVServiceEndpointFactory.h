#pragma once

#include <string>
#include <string_view>

#include "data/regions/StageInfo.h"

namespace Orvanta::OVServiceEndpointFactory {

// Of the region that the player has chosen, or else of the first one.
const StageInfo& CurrentStageInfo();
// Calls from now on go there.
void SetCurrentRegion(std::string_view region);

// Instead of the regions: the backend that somebody runs at home, at "192.168.0.7" or "192.168.0.7:8200".
void SetHomeServer(const std::string& address);
// Empty if it is none: "https://192.168.0.7:8100".
const std::string& HomeServer();

}  // namespace Orvanta::OVServiceEndpointFactory
