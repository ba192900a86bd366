#pragma once

#include <string>
#include <string_view>

namespace Orvanta {

// By which two people see whether they mean the same server, short enough to be read out: "K3QF-7ZPA-MX2D-YB4T".
std::string FingerprintOf(std::string_view certificate);

// Whether it was made for this address, "127.0.0.1".
bool IsMadeFor(std::string_view certificate, const char* address);

}  // namespace Orvanta
