#include "hosted/Analytics.h"

#include <nlohmann/json.hpp>

#include "account/OVServiceEndpointFactory.h"
#include "backend/AccountSecret.h"
#include "core/Json.h"
#include "foundations/DebugPrint.h"
#include "foundations/Utils.h"
#include "web/WebRequest.h"

namespace Orvanta::Analytics {

static Task<> Send(const StageInfo& region, Json event) {
    const Json told = {{"client_id", DeviceId()}, {"events", Json::array({event})},
        {"app_version", Utils::GetAppVersion()}, {"platform", "Linux"}, {"stage", region.Region}};
    const Task<WebAnswer> answer = WebPost(region.AnalyticsUrl, WriteJson(told));
    co_await answer;
}

void LogEvent(std::string_view name, Parameters parameters) {
    DebugPrint::Log("Analytics", "{0}", name);
    const StageInfo& region = OVServiceEndpointFactory::CurrentStageInfo();
    if (region.AnalyticsUrl.empty()) return;
    Json event = {{"name", name}, {"params", Json::object()}};
    for (const auto& [key, value] : parameters) event["params"][std::string(key)] = value;
    Send(region, event);  // what fails is logged, without the address, which has a key in it
}

}  // namespace Orvanta::Analytics
