#pragma once

#include <string>
#include <string_view>

namespace Orvanta {

struct LocalizationData;

// Returns the title of a map in the selected language. Maps that players have built, and official maps
// without a translated title, have their name as title.
std::string MapTitle(const std::string& creatorId, const std::string& mapName);

// Returns the key of an official map's title in LocalizationData.tsv, such as `official_map_bat_cave`.
std::string OfficialMapKey(std::string_view mapName);
// Returns the row with the title of an official map. Null if there is none, for example if the map comes from
// a newer version of the game.
const LocalizationData* OfficialMapTitle(std::string_view mapName);

}  // namespace Orvanta
