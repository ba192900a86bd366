#pragma once

#include <string_view>

// Other numbers than the game's, so that nobody who tunes the game breaks the test of a rule. They are for the
// current peer, until it loads its tables again.

namespace Orvanta {

// The text takes the place of the file: ReplaceTable("BuffStats", "id\ttype\tvalue\n1\tMaxHp\t5\n")
void ReplaceTable(std::string_view file, std::string_view text);

// Only these values, each below "key" and "value": a constant by its key, a column in all rows.
//
//     TuneTable("HeroesLevelData", "key\tvalue\nmax_hp\t100\nground_max_speed\t12\n");
void TuneTable(std::string_view file, std::string_view values);

}  // namespace Orvanta
