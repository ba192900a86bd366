#pragma once

#include <string>
#include <vector>

namespace Orvanta {

// Returns the problems of the tables with their file, row and column: cells that can't be read, and columns
// and files that no table reads. If there are none, also looks for problems between rows, such as keys of
// missing rows, or effects that start each other forever.
std::vector<std::string> CheckTables();

}  // namespace Orvanta
