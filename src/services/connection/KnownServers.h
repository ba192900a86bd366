#pragma once

#include <string>
#include <string_view>

#include "tasks/Task.h"

// Backends that somebody runs at home. Nobody vouches for them but the player, who has compared the server's mark with the one
// that is shown there, and from then on it is known by its certificate.

namespace Orvanta::KnownServers {

// All of them have this name in their certificates, wherever they are.
constexpr const char* NameInCertificates = "127.0.0.1";

// What the server at "https://192.168.0.7:8100" shows now. Throws if none is there.
Task<std::string> FetchCertificate(std::string address);

std::string CertificateOf(std::string_view address);  // empty if the player doesn't know it
void Trust(std::string_view address, std::string_view certificate);

// How the account there is named: one of a server at home belongs to its mark. It finds its player when it gets another address,
// and whoever has that address next never learns the player's secret.
std::string AccountAt(std::string_view address);

}  // namespace Orvanta::KnownServers
