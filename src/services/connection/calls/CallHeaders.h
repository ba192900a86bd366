#pragma once

#include <string>
#include <utility>
#include <vector>

namespace Orvanta {

// What goes along with a call: keys in lower case, values in printable ASCII.
using CallHeaders = std::vector<std::pair<std::string, std::string>>;

}  // namespace Orvanta
