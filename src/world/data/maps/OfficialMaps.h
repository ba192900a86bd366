#pragma once

#include <set>
#include <string>
#include <string_view>

// Official maps come with the game, or from the folder `official-maps` of an added content folder. If several
// folders have a map with the same name, added content folders take precedence over the game. All files of a
// map are read from the same folder.

namespace Orvanta {

inline constexpr std::string_view OfficialCreatorId = "Orvanta";  // of official maps

std::set<std::string> OfficialMaps();    // returns the names, also of maps that no table offers
bool IsAddedMap(std::string_view name);  // true if it comes from an added content folder

std::string OfficialMapDocId(std::string_view name);  // returns the map's id, such as "Orvanta-Harbour"

// Returns the path without an extension. A map consists of files with the extensions lm, lmmeta and png.
std::string PathOfOfficialMap(std::string_view name);

// Returns the path of a file with recorded inputs that finish the map. The file may not exist. A map can have
// several such files, whose names have different suffixes, such as " with coins". A file in an added content
// folder replaces that of the game, because the folder may also change the speed of the runners, for example.
// The game's recorded run would then no longer reach the goal.
std::string PathOfRecordedRun(std::string_view mapName, std::string_view suffix = {});

}  // namespace Orvanta
