#pragma once

#include <limits>

#include "data/bots/BotDifficultyType.h"
#include "data/tables/Table.h"

namespace Orvanta {

enum class TierType {
    Unknown,
    Novice,
    Amateur1,
    Amateur2,
    Amateur3,
    Amateur4,
    SemiPro1,
    SemiPro2,
    SemiPro3,
    SemiPro4,
    Pro1,
    Pro2,
    Pro3,
    Pro4,
    Pro5,
    Star1,
    Star2,
    Star3,
    Star4,
    Star5,
    LyrithDasher,
};

// How good bots are against players of a rating. Each match has room for three, and lists have a value for each.
struct BotTierConfig {
    TierType Tier = Column("tier");
    // The players' ratings, from the first up to below the second; no limit if it is empty.
    float MmrMin = Column("mmr_min").Signed().Default(std::numeric_limits<float>::lowest());
    float MmrMax = Column("mmr_max").Signed().Default(std::numeric_limits<float>::max());
    float MmrModifier = Column("mmr_modifier");  // how far their own ratings lie apart
    std::vector<BotDifficultyType> Difficulties =
        Column("difficulties").Values(3).Filled();  // whose triggers they obey
    std::vector<float> ButtonSkipChances =
        Column("button_skip_chances").Values(3).Filled();  // above 0 they miss most jumps
    // Of the players' average level.
    float RunnerLevelModifierMin = Column("runner_level_modifier_min").Signed();
    float RunnerLevelModifierMax = Column("runner_level_modifier_max").Signed();
    int RunnerLevelMin = Column("runner_level_min");
    int RunnerLevelMax = Column("runner_level_max");
    int PowerUpUpgradesMin = Column("power_up_upgrades_min");  // of a whole deck
    int PowerUpUpgradesMax = Column("power_up_upgrades_max");  // up to below this
};

struct BotNickname {
    std::string Name = Column("name");
};

namespace DataManager {
inline const Table<BotTierConfig, &BotTierConfig::Tier> BotTiers{"BotTiers"};
inline const Table<BotNickname> BotNicknames{"BotNicknames"};
}  // namespace DataManager

}  // namespace Orvanta
