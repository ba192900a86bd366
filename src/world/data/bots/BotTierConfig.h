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

// How good bots are in matches with players of a certain rating. Each list has three values, one for each of
// three bots.
struct BotTierConfig {
    TierType Tier = Column("tier");
    // These bots are used if the players' average rating is at least MmrMin and below MmrMax. An empty cell
    // means no limit. The tier Novice is an exception: players at level 1 get it in matches that aren't
    // ranked.
    float MmrMin = Column("mmr_min").Signed().Default(std::numeric_limits<float>::lowest());
    float MmrMax = Column("mmr_max").Signed().Default(std::numeric_limits<float>::max());
    float MmrModifier = Column("mmr_modifier");  // factor for random differences between the bots' ratings
    // The difficulty of each bot. Bots ignore the bot triggers of a map that are for other difficulties.
    std::vector<BotDifficultyType> Difficulties = Column("difficulties").Values(3).Filled();
    // One value for each bot. Any value above 0 makes the bot miss most of its jumps.
    std::vector<float> ButtonSkipChances = Column("button_skip_chances").Values(3).Filled();
    // The level of a bot's runner is the players' average level times a random factor from
    // RunnerLevelModifierMin to RunnerLevelModifierMax, but at least RunnerLevelMin and at most
    // RunnerLevelMax.
    float RunnerLevelModifierMin = Column("runner_level_modifier_min").Signed();
    float RunnerLevelModifierMax = Column("runner_level_modifier_max").Signed();
    int RunnerLevelMin = Column("runner_level_min");
    int RunnerLevelMax = Column("runner_level_max");
    int PowerUpUpgradesMin = Column("power_up_upgrades_min");  // of all items in a bot's deck together
    int PowerUpUpgradesMax = Column("power_up_upgrades_max");  // exclusive
};

struct BotNickname {
    std::string Name = Column("name");
};

namespace DataManager {
inline const Table<BotTierConfig, &BotTierConfig::Tier> BotTiers{"BotTiers"};
inline const Table<BotNickname> BotNicknames{"BotNicknames"};
}  // namespace DataManager

}  // namespace Orvanta
