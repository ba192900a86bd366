#pragma once

#include <string>
#include <vector>

namespace Orvanta {

// What tables and themes make runners, effects and levels from, but lacks the component for it. Such a thing would just be
// missing, or no race could begin.
std::vector<std::string> CheckRoles();

}  // namespace Orvanta
