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

// Returns the parameters that every report contains. They are so general that they don't identify the device.
// "stage" isn't a level of the game, but the kind of servers in the player's region, such as "Prod". The
// parameters are determined only once, so "stage" doesn't change when the player chooses another region.
static const Json& CommonParameters() {
    static const Json parameters = [] {
        std::string model;
        std::getline(std::ifstream("/sys/devices/virtual/dmi/id/product_name"), model);
        utsname system{};
        uname(&system);
        const StageType kindOfServers = OVServiceEndpointFactory::CurrentStageInfo().Stage;
        return Json{{"app_version", Utils::GetAppVersion()}, {"platform", "Linux"},
            {"stage", EnumName(kindOfServers)}, {"device_model", model.empty() ? system.machine : model},
            {"operating_system", Format("{0} {1}", system.sysname, system.release)}};
    }();
    return parameters;
}

static Task<> SendReport(std::string address, Json event) {
    Json report = CommonParameters();
    report.update({{"client_id", DeviceId()}, {"events", Json::array({event})}});
    report["user_properties"]["build_signature"]["value"] = Utils::GetBuildSignature();
    const UserData& player = UserDataManager::Instance().UserData;
    if (!player.UserId.empty()) {
        report["user_id"] = player.UserId;
        report["user_properties"]["account_level"]["value"] = Format("{0}", player.AccountLevel);
    }
    const Task<WebResponse> request = WebPost(address, WriteJson(report));
    try {
        co_await request;
    } catch (const WebError&) {
        // The address contains a key, which must not be logged. The error can be logged, because the text of
        // a WebError doesn't contain the address.
        LogCurrentException("Can't send analytics");
    }
}

static const PermanentListener<Event> sendEvent([](const Event& event) {
    const std::string& address = OVServiceEndpointFactory::CurrentStageInfo().AnalyticsUrl;
    if (address.empty()) return;
    Json eventAsJson = {{"name", event.Name}, {"params", Json::object()}};
    for (const auto& [key, value] : event.Values) eventAsJson["params"][std::string(key)] = value;
    SendReport(address, eventAsJson);
});

}  // namespace Orvanta::Analytics
