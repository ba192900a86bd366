#include "account/OVServiceEndpointFactory.h"

#include <stdexcept>

#include "core/GameInstance.h"
#include "core/Text.h"
#include "storage/Preferences.h"

namespace Orvanta::OVServiceEndpointFactory {

constexpr std::string_view regionKey = "CurrentRegion";

// The settings for a home server: a copy of the region's settings in which FrontendAddr is the address of the
// home server. FrontendAddr is empty if the game uses no home server.
static PerGameInstance<StageInfo> homeServer;

void SetHomeServer(const std::string& address) {
    const bool hasPort = address.find(':') != address.npos;
    *homeServer = CurrentStageInfo();
    homeServer->FrontendAddr = Format(hasPort ? "https://{0}" : "https://{0}:8100", address);
}
const std::string& HomeServer() {
    return homeServer->FrontendAddr;
}

const StageInfo& CurrentStageInfo() {
    if (!HomeServer().empty()) return *homeServer;
    const std::string chosenRegion = Preferences().Get(regionKey, "");
    for (const auto& [region, info] : *DataManager::StageInfo)
        if (Lower(region) == chosenRegion) return info;
    if (DataManager::StageInfo->Empty()) throw std::runtime_error("StageInfo has no region");
    return DataManager::StageInfo.begin()->second;
}

void SetCurrentRegion(std::string_view region) {
    Preferences().Set(regionKey, Lower(region));
}

}  // namespace Orvanta::OVServiceEndpointFactory
