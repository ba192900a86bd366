#pragma once

#include <string>
#include <string_view>

#include "tasks/Task.h"

// The home servers that the player trusts. No certificate authority confirms their identity. So the player
// compares the fingerprint of a server's certificate with the fingerprint that the server's owner sees. From
// then on, the server must present the same certificate.

namespace Orvanta::KnownServers {

// The name in the certificates of all home servers, whatever their address is.
constexpr const char* NameInCertificates = "127.0.0.1";

// Returns the certificate that the server at `address`, such as "https://192.168.0.7:8100", presents now.
// Doesn't check the certificate. Throws if no server responds.
Task<std::string> FetchCertificate(std::string address);

// Returns the certificate that the player has trusted. Empty if the player doesn't trust this server.
std::string CertificateOf(std::string_view address);
void Trust(std::string_view address, std::string_view certificate);

// Returns the name under which AccountSecret stores the player's secret for this backend. For a home server,
// the name is the fingerprint of its certificate. So players keep their accounts when the server gets another
// address. Another server at the old address doesn't get their secrets.
std::string BackendNameOf(std::string_view address);

}  // namespace Orvanta::KnownServers
