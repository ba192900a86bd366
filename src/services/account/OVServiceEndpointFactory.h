#pragma once

#include <string>
#include <string_view>

#include "data/regions/StageInfo.h"

namespace Orvanta::OVServiceEndpointFactory {

// Returns the settings of the region that the player has chosen, or of the first region if the player hasn't
// chosen one. If the game uses a home server, FrontendAddr in these settings is its address.
const StageInfo& CurrentStageInfo();
// Makes later calls use the backend of this region.
void SetCurrentRegion(std::string_view region);

// Makes later calls use a home server instead of the regions' backends. A home server is a backend that
// somebody runs for others with --open. The address is like "192.168.0.7" or "192.168.0.7:8200".
void SetHomeServer(const std::string& address);
// Returns the URL of the home server (see SetHomeServer), such as "https://192.168.0.7:8100". Empty if the
// game uses none.
const std::string& HomeServer();

}  // namespace Orvanta::OVServiceEndpointFactory
