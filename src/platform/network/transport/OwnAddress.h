#pragma once

#include <string>

namespace Orvanta {

// Where others on the network find this machine; empty if it is on none.
std::string AddressOnNetwork();

}  // namespace Orvanta
