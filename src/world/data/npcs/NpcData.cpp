/*
 * Finds an NPC's stats in two steps: its levels by id, then one level through AtLevel.
 */
#include "data/npcs/NpcData.h"

#include "data/tables/AtLevel.h"

namespace Orvanta::DataManager {

const Orvanta::NpcLevelData* GetNpcLevelData(std::string_view npcId, int level) {
    return AtLevel(NpcLevelData.Find(npcId), level);
}

}  // namespace Orvanta::DataManager
