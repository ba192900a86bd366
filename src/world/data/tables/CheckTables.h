#pragma once

#include <string>
#include <vector>

namespace Orvanta {

// Everything that is wrong with the tables, each with its file, row and column: cells that can't be read,
// columns and files that no table reads, keys that lead nowhere, missing texts, and rows that lead back to
// themselves, such as effects that start each other forever.
std::vector<std::string> CheckTables();

}  // namespace Orvanta
