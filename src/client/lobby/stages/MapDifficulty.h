#pragma once

#include <string>
#include <string_view>

namespace Orvanta {

// How hard a map is, as the backend names it.
enum class MapDifficulty { Undecided, Easy, Normal, Hard };

MapDifficulty GetMapDifficulty(std::string_view name);  // in any letter case; Undecided if there is none
std::string GetLocalized(MapDifficulty difficulty);

}  // namespace Orvanta
