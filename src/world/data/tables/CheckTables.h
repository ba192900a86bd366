#pragma once

#include <string>
#include <vector>

namespace Orvanta {

// Returns the problems of the tables with their file, row and column: cells that can't be read, and columns
// and files that no table reads. If there are none, returns problems between rows: keys of missing rows,
// missing texts, and rows that refer back to themselves, such as effects that start each other forever.
std::vector<std::string> CheckTables();

}  // namespace Orvanta
