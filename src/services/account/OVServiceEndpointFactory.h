#pragma once

#include <string>
#include <string_view>

#include "data/regions/StageInfo.h"

namespace Orvanta::OVServiceEndpointFactory {

// Returns the settings of the region that the player has chosen, or else of the first one. If there is a home
// server, its address replaces that of the region's backend.
const StageInfo& CurrentStageInfo();
// Makes later calls use the backend of this region.
void SetCurrentRegion(std::string_view region);

// Uses a home server, a backend that somebody runs for others with --open, instead of the regions' backends.
// The address is like "192.168.0.7" or "192.168.0.7:8200".
void SetHomeServer(const std::string& address);
// Returns the URL of the home server, "https://192.168.0.7:8100"; empty if there is none.
const std::string& HomeServer();

}  // namespace Orvanta::OVServiceEndpointFactory
