/*
 * Finds a hero's rows by id, then has AtLevel pick one.
 */
#include "data/heroes/HeroLevelData.h"

#include "data/tables/AtLevel.h"

namespace Orvanta::DataManager {

const HeroLevelData* GetHeroLevelData(int heroId, int level) {
    return AtLevel(HeroesLevelData.Find(heroId), level);
}

}  // namespace Orvanta::DataManager
