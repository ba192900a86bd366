#pragma once

#include <string>
#include <vector>

namespace Orvanta {

// What a row lacks in other tables, or the shop can't read. Races and the backend would only meet it on the way.
std::vector<std::string> CheckRows();

}  // namespace Orvanta
