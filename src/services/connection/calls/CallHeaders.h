#pragma once

#include <string>
#include <utility>
#include <vector>

namespace Orvanta {

// The headers of a call. Keys must be in lower case, and values in printable ASCII.
using CallHeaders = std::vector<std::pair<std::string, std::string>>;

}  // namespace Orvanta
