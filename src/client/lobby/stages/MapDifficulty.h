#pragma once

#include <string>
#include <string_view>

namespace Orvanta {

// How difficult a map is. The backend uses the same names.
enum class MapDifficulty { Undecided, Easy, Normal, Hard };

// Returns the difficulty with this name, in upper or lower case. Undecided for an unknown name.
MapDifficulty GetMapDifficulty(std::string_view name);
std::string GetLocalized(MapDifficulty difficulty);

}  // namespace Orvanta
