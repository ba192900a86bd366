#pragma once

#include <string>
#include <string_view>

namespace Orvanta {

struct LocalizationData;

// Returns the title of a map in the selected language. Maps that players have built, and official maps
// without a translated title, have their name as title.
std::string MapTitle(const std::string& creatorId, const std::string& mapName);

// Return the key and the row of an official map's title in LocalizationData.tsv. A key is
// `official_map_bat_cave`. The row is null if there is none, for example for a map of a newer version.
std::string OfficialMapKey(std::string_view mapName);
const LocalizationData* OfficialMapTitle(std::string_view mapName);

}  // namespace Orvanta
