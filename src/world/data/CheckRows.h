#pragma once

#include <string>
#include <vector>

namespace Orvanta {

// Returns a problem for each hero or item that lacks rows in other tables, and for each product whose times
// can't be parsed. Without this check, only a race or the backend would find them.
std::vector<std::string> CheckRows();

}  // namespace Orvanta
