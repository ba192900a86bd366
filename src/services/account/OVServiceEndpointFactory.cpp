#include "account/OVServiceEndpointFactory.h"

#include <stdexcept>

#include "core/Text.h"
#include "storage/Preferences.h"

namespace Orvanta::OVServiceEndpointFactory {

constexpr std::string_view regionKey = "CurrentRegion";

const StageInfo& CurrentStageInfo() {
    if (const StageInfo* chosen = DataManager::StageInfo.Find(Preferences().Get(regionKey, "")))
        return *chosen;
    if (DataManager::StageInfo->Empty()) throw std::runtime_error("StageInfo has no region");
    return DataManager::StageInfo.begin()->second;
}

void SetCurrentRegion(std::string_view region) {
    Preferences().Set(regionKey, Lower(region));
}

}  // namespace Orvanta::OVServiceEndpointFactory
