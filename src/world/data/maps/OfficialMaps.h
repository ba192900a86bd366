#pragma once

#include <set>
#include <string>
#include <string_view>

// The maps that the game comes with, and those that content folders add in an `official-maps` of their own. The first folder that
// has a map counts, with all that belongs to it.

namespace Orvanta {

inline constexpr std::string_view OfficialCreatorId = "Orvanta";  // of the game's own

std::set<std::string> OfficialMaps();    // by name, also those that the tables don't offer
bool IsAddedMap(std::string_view name);  // or one that a content folder has drawn anew

// Without the extension: a map has the files "lm", "lmmeta" and "png".
std::string PathOfOfficialMap(std::string_view name);

// What to press to get through it, if somebody has recorded that. A map has several, by their `ending`: " with coins". Content
// folders can also have new ones for old maps, since other numbers need other runs.
std::string PathOfRecordedRun(std::string_view name, std::string_view ending = {});

}  // namespace Orvanta
