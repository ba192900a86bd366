#pragma once

#include <set>
#include <string>
#include <string_view>

// Official maps are those of the game, and those in the folder `official-maps` of added content folders. If
// several folders have a map with the same name, added content folders take precedence over the game, and all
// files of the map are read from the same folder.

namespace Orvanta {

inline constexpr std::string_view OfficialCreatorId = "Orvanta";  // of official maps

std::set<std::string> OfficialMaps();    // returns the names, also of maps that no table offers
bool IsAddedMap(std::string_view name);  // true if it comes from an added content folder

// Returns the path without an extension. A map consists of files with the extensions lm, lmmeta and png.
std::string PathOfOfficialMap(std::string_view name);

// Returns the path of a file with recorded inputs that finish the map. The file may not exist. A map can have
// several, with different endings of the file name, such as " with coins". Added content folders can replace
// them, because a run may fail with other tables.
std::string PathOfRecordedRun(std::string_view name, std::string_view ending = {});

}  // namespace Orvanta
