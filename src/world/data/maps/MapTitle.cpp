/*
 * Derives text keys from official maps' names and finds their titles with them.
 */
#include "data/maps/MapTitle.h"

#include <algorithm>

#include "core/Text.h"
#include "data/localization/LocalizationManager.h"
#include "data/maps/OfficialMaps.h"

namespace Orvanta {

std::string OfficialMapKey(std::string_view mapName) {
    // "Bat Cave" becomes "official_map_bat_cave".
    std::string key = "official_map_" + Lower(mapName);
    std::ranges::replace(key, ' ', '_');
    return key;
}

const LocalizationData* OfficialMapTitle(std::string_view mapName) {
    return LocalizationManager::Storage.Find(OfficialMapKey(mapName));
}

std::string MapTitle(const std::string& creatorId, const std::string& mapName) {
    // Checks the creator first, so that a player's map with an official map's name keeps its own
    // name.
    const LocalizationData* title = creatorId == OfficialCreatorId ? OfficialMapTitle(mapName) : nullptr;
    return title ? LocalizationManager::Get(title->Key) : std::string(mapName);
}

}  // namespace Orvanta
