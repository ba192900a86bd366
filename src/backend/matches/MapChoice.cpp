/*
 * Narrows the main-mode maps to the difficulties of the rating's tier, then picks one at random.
 */
#include "matches/MapChoice.h"

#include <algorithm>

#include "core/Random.h"
#include "data/progression/MmrTierData.h"
#include "store/Account.h"

namespace Orvanta::Backend {

const MapData& MapForRating(float rating, std::string_view previousMap) {
    const auto& difficulties = MmrTierData::GetTierData(rating).MapDifficulties;
    // Points into `DataManager::Maps`, so the returned reference stays valid after this list is
    // gone.
    std::vector<const MapData*> maps;
    for (const auto& [id, map] : DataManager::Maps)
        if (map.ModeType == ModeType::Main && std::ranges::count(difficulties, map.Difficulty))
            maps.push_back(&map);
    const auto isPrevious = [previousMap](const MapData* map) { return map->MapName == previousMap; };
    // A single candidate stays even if it was the previous map, because a repeat is better than
    // the refusal below.
    if (maps.size() > 1) std::erase_if(maps, isPrevious);
    if (maps.empty()) throw Refusal(grpc::StatusCode::NOT_FOUND, "there is no map for this rating");
    return *Random().Pick(maps);
}

}  // namespace Orvanta::Backend
