#include <sys/utsname.h>

#include <fstream>
#include <nlohmann/json.hpp>

#include "account/OVServiceEndpointFactory.h"
#include "account/UserDataManager.h"
#include "connection/AccountSecret.h"
#include "core/EnumNames.h"
#include "core/Json.h"
#include "core/Log.h"
#include "core/Text.h"
#include "events/EventBus.h"
#include "foundations/Utils.h"
#include "hosted/AnalyticsEvent.h"
#include "web/WebRequest.h"

namespace Orvanta::Analytics {

// Describes this device in terms that many others share. Determined only once, so "stage" stays that of the
// first event's region.
static const Json& DefaultParameters() {
    static const Json parameters = [] {
        std::string model;
        std::getline(std::ifstream("/sys/devices/virtual/dmi/id/product_name"), model);
        utsname system{};
        uname(&system);
        const StageType stage = OVServiceEndpointFactory::CurrentStageInfo().Stage;
        return Json{{"app_version", Utils::GetAppVersion()}, {"platform", "Linux"},
            {"stage", EnumName(stage)}, {"device_model", model.empty() ? system.machine : model},
            {"operating_system", Format("{0} {1}", system.sysname, system.release)}};
    }();
    return parameters;
}

static Task<> Send(const StageInfo& region, Json event) {
    Json told = DefaultParameters();
    told.update({{"client_id", DeviceId()}, {"events", Json::array({event})}});
    told["user_properties"]["build_signature"]["value"] = Utils::GetBuildSignature();
    if (const UserData& player = UserDataManager::Instance().UserData; !player.UserId.empty()) {
        told["user_id"] = player.UserId;
        told["user_properties"]["account_level"]["value"] = Format("{0}", player.AccountLevel);
    }
    const Task<WebResponse> answer = WebPost(region.AnalyticsUrl, WriteJson(told));
    try {
        co_await answer;
    } catch (const WebError&) {
        LogCurrentException("The makers hear nothing");  // without the address, because that contains a key
    }
}

static const StandingListener<Event> send([](const Event& told) {
    const StageInfo& region = OVServiceEndpointFactory::CurrentStageInfo();
    if (region.AnalyticsUrl.empty()) return;
    Json event = {{"name", told.Name}, {"params", Json::object()}};
    for (const auto& [key, value] : told.With) event["params"][std::string(key)] = value;
    Send(region, event);
});

}  // namespace Orvanta::Analytics
