#pragma once

#include <string>
#include <string_view>

#include "tasks/Task.h"

// The home servers that the player trusts. No certificate authority confirms who they are. So the player
// compares the fingerprint of the server's certificate with the one that its owner sees. From then on, the
// server must present the same certificate.

namespace Orvanta::KnownServers {

// The name in the certificates of all home servers, whatever their address is.
constexpr const char* NameInCertificates = "127.0.0.1";

// Returns the certificate that the server at "https://192.168.0.7:8100" presents now, without checking it.
// Throws if no server responds.
Task<std::string> FetchCertificate(std::string address);

std::string CertificateOf(std::string_view address);  // empty if the player hasn't trusted the server
void Trust(std::string_view address, std::string_view certificate);

// Returns the name under which AccountSecret stores the player's secret for this backend. For a home server,
// it is the fingerprint of the certificate: the account is found again if the server gets another address,
// and another server at the old address can't get the secret.
std::string BackendNameOf(std::string_view address);

}  // namespace Orvanta::KnownServers
