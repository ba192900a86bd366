#include "title/HomeServer.h"

#include "account/OVServiceEndpointFactory.h"
#include "backend/KnownServers.h"
#include "core/Text.h"
#include "data/localization/LocalizationManager.h"
#include "presentation/popups/CommonDialogUI.h"
#include "web/CertificateMark.h"

namespace Orvanta {

Task<bool> MeetHomeServer() {
    const std::string address = OVServiceEndpointFactory::HomeServer();
    if (address.empty()) co_return true;
    const Task<std::string> meeting = KnownServers::Meet(address);
    const std::string shown = co_await meeting, known = KnownServers::CertificateOf(address);
    if (shown == known) co_return true;
    const std::string question =
        LocalizationManager::Get(known.empty() ? "home_server_new" : "home_server_changed");
    const Task<bool> asked =
        CommonDialogUI::Ask(Format(question, address.substr(address.rfind('/') + 1), MarkOf(shown)));
    const bool isTrusted = co_await asked;
    if (isTrusted) KnownServers::Trust(address, shown);
    co_return isTrusted;
}

}  // namespace Orvanta
