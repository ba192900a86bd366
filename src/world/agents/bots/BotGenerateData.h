#pragma once

#include <map>
#include <string>

#include "data/buffs/StatType.h"
#include "data/heroes/HeroData.h"
#include "data/tables/RowKey.h"
#include "objects/templates/TemplateFields.h"

namespace Orvanta {

// A rival in a new player's first race.
struct BotGenerateData {
    RowKey<DataManager::Heroes> HeroID{1};
    int HeroLevel = 1;
    std::string OverrideName;                 // empty: any that bots have
    std::map<StatType, float> OverrideStats;  // instead of the hero's
    TEMPLATE_FIELDS(HeroID, HeroLevel, OverrideName, OverrideStats)
};

}  // namespace Orvanta
