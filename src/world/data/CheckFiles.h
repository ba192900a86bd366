#pragma once

#include <string>
#include <vector>

namespace Orvanta {

// Files that the tables name and that aren't there, each with the row or cell that wants it. Nobody would miss them before a race.
std::vector<std::string> CheckFiles();

}  // namespace Orvanta
