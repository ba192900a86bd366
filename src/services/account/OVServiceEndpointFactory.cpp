#include "account/OVServiceEndpointFactory.h"

#include <stdexcept>

#include "core/GameInstance.h"
#include "core/Text.h"
#include "storage/Preferences.h"

namespace Orvanta::OVServiceEndpointFactory {

constexpr std::string_view regionKey = "CurrentRegion";

static const PerGame<StageInfo> homeServer;

void SetHomeServer(const std::string& address) {
    constexpr std::string_view defaultPort = ":8100";
    *homeServer = CurrentStageInfo();
    homeServer->FrontendAddr =
        Format("https://{0}{1}", address, address.find(':') == address.npos ? defaultPort : "");
}
const std::string& HomeServer() {
    return homeServer->FrontendAddr;
}

const StageInfo& CurrentStageInfo() {
    if (!HomeServer().empty()) return *homeServer;
    const std::string chosen = Preferences().Get(regionKey, "");
    for (const auto& [region, info] : *DataManager::StageInfo)
        if (Lower(region) == chosen) return info;
    if (DataManager::StageInfo->Empty()) throw std::runtime_error("StageInfo has no region");
    return DataManager::StageInfo.begin()->second;
}

void SetCurrentRegion(std::string_view region) {
    Preferences().Set(regionKey, Lower(region));
}

}  // namespace Orvanta::OVServiceEndpointFactory
