#pragma once

#include <string>
#include <vector>

namespace Orvanta {

// Searches for the files that the tables name. Returns a problem for each missing file, with the row or cell
// that names it. Without this check, most missing files would only be noticed during a race.
std::vector<std::string> CheckFiles();

}  // namespace Orvanta
