#pragma once

#include <string>
#include <vector>

#include "data/tables/Table.h"

// The game's tables. Each is declared next to its record, with the lookups that go beyond Find.

namespace Orvanta::DataManager {

// Reads all tables and texts for the current peer. If something is wrong with one, they all stay as they were,
// and the error lists every problem with its file, row and column. What the game can start with is logged.
void Load();
// What it can start with all the same.
const std::vector<std::string>& Problems();
// Others have looked further than the tables.
void TellOf(const std::vector<std::string>& found);

}  // namespace Orvanta::DataManager
