#pragma once

#include <string>
#include <vector>

namespace Orvanta {

// Returns a problem for each template that tables or themes use for a runner, an effect or a part of a level,
// and that lacks the component for it. Such an object would be missing in races, or prevent them from
// starting.
std::vector<std::string> CheckComponents();

}  // namespace Orvanta
