#pragma once

#include <string>

namespace Orvanta {

// Returns the IPv4 address at which other devices on the network can reach this one. Empty if there is no
// network.
std::string AddressOnNetwork();

}  // namespace Orvanta
