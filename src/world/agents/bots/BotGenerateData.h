#pragma once

#include <map>
#include <string>

#include "data/buffs/StatType.h"
#include "data/heroes/HeroData.h"
#include "data/tables/RowKey.h"
#include "objects/templates/TemplateFields.h"

namespace Orvanta {

// A rival in the tutorial race.
struct BotGenerateData {
    RowKey<DataManager::Heroes> HeroID{1};
    int HeroLevel = 1;
    std::string OverrideName;                 // if empty, a random name of a bot
    std::map<StatType, float> OverrideStats;  // replace the stats of the hero
    TEMPLATE_FIELDS(HeroID, HeroLevel, OverrideName, OverrideStats)
};

}  // namespace Orvanta
