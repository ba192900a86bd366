#pragma once

#include <string>
#include <string_view>

namespace Orvanta {

// Returns a hash of a server's certificate that is short enough for players to compare by eye or by phone:
// "K3QF-7ZPA-MX2D-YB4T".
std::string FingerprintOf(std::string_view certificate);

// Returns whether a PEM certificate was issued for this IP address, such as "127.0.0.1".
bool IsMadeFor(std::string_view certificate, const char* address);

}  // namespace Orvanta
