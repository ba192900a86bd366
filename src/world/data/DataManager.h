#pragma once

#include <string>
#include <vector>

#include "data/tables/Table.h"

// The game's tables. Each table is declared in the header of its record type, such as `Heroes` in HeroData.h.
// Lookups that need more than Find are declared there too.

namespace Orvanta::DataManager {

// Reads all tables and texts for the current game instance. If some can't be read, throws an error that lists
// the problems with their file, row and column, and keeps the tables that were loaded before. Other problems
// don't stop the game: they are logged, and Problems() returns them.
void Load();
// Returns the problems of the loaded content that don't stop the game.
const std::vector<std::string>& Problems();
// Logs problems that other checks have found, and adds them to Problems().
void AddProblems(const std::vector<std::string>& found);

}  // namespace Orvanta::DataManager
