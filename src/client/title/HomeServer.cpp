/*
 * Compares the certificate fetched from the home server with the one stored for its address, and
 * shows the player the new fingerprint if they differ.
 */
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
    const std::string certificate = co_await fetch;
    const std::string trustedCertificate = KnownServers::CertificateOf(address);
    if (certificate == trustedCertificate) co_return true;
    const bool isNewServer = trustedCertificate.empty();
    const std::string question =
        LocalizationManager::Get(isNewServer ? "home_server_new" : "home_server_changed");
    const std::string hostAndPort = address.substr(address.rfind('/') + 1);
    const Task<bool> answer = CommonDialogUI::Ask(Format(question, hostAndPort, FingerprintOf(certificate)));
    const bool isTrusted = co_await answer;
    // A refusal leaves the stored certificate as it was.
    if (isTrusted) KnownServers::Trust(address, certificate);
    co_return isTrusted;
}

}  // namespace Orvanta
