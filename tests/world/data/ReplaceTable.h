#pragma once

#include <string_view>

// These functions replace values of the game's tables, so that tests of the rules don't depend on how the
// game is balanced. The new values hold for the current game instance until it loads its tables again.

namespace Orvanta {

// Replaces all rows of a table: ReplaceTable("BuffStats", "id\ttype\tvalue\n1\tMaxHp\t5\n")
void ReplaceTable(std::string_view file, std::string_view text);

// Replaces single values of a table: those of constants by their keys, and those of columns in all rows.
//
//     TuneTable("HeroesLevelData", "key\tvalue\nmax_hp\t100\nground_max_speed\t12\n");
void TuneTable(std::string_view file, std::string_view values);

}  // namespace Orvanta
