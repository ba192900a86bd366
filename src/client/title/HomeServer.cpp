#include "title/HomeServer.h"

#include "account/OVServiceEndpointFactory.h"
#include "connection/KnownServers.h"
#include "core/Text.h"
#include "data/localization/LocalizationManager.h"
#include "presentation/popups/CommonDialogUI.h"
#include "web/CertificateFingerprint.h"

namespace Orvanta {

Task<bool> ConfirmHomeServer() {
    const std::string address = OVServiceEndpointFactory::HomeServer();
    if (address.empty()) co_return true;
    const Task<std::string> fetch = KnownServers::FetchCertificate(address);
    const std::string certificate = co_await fetch, trustedCertificate = KnownServers::CertificateOf(address);
    if (certificate == trustedCertificate) co_return true;
    const std::string question =
        LocalizationManager::Get(trustedCertificate.empty() ? "home_server_new" : "home_server_changed");
    const Task<bool> asked = CommonDialogUI::Ask(
        Format(question, address.substr(address.rfind('/') + 1), FingerprintOf(certificate)));
    const bool isTrusted = co_await asked;
    if (isTrusted) KnownServers::Trust(address, certificate);
    co_return isTrusted;
}

}  // namespace Orvanta
