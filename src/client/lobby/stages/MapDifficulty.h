#pragma once

#include <string>
#include <string_view>

namespace Orvanta {

// How difficult a map is. The names are those that the backend uses.
enum class MapDifficulty { Undecided, Easy, Normal, Hard };

MapDifficulty GetMapDifficulty(std::string_view name);  // ignores case; Undecided for an unknown name
std::string GetLocalized(MapDifficulty difficulty);

}  // namespace Orvanta
