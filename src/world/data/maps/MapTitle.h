#pragma once

#include <string>
#include <string_view>

namespace Orvanta {

struct LocalizationData;

// How a map is called on screen. The game's own have a name in each language; what players build keeps theirs.
std::string MapTitle(const std::string& creatorId, const std::string& mapName);

// The row of LocalizationData.tsv for one of the game's own maps: `official_map_bat_cave`. A map that is newer than this
// game has none.
std::string OfficialMapKey(std::string_view mapName);
const LocalizationData* OfficialMapTitle(std::string_view mapName);

}  // namespace Orvanta
