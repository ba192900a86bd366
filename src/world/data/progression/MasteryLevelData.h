#pragma once

#include "data/rewards/RewardData.h"

namespace Orvanta {

// A level of the player's mastery of a hero.
struct MasteryLevelData {
    std::string TaskId = Column("task_id");  // the task that gives the rewards
    int HeroId = Column("hero_id").In("Heroes");
    int MasteryLevel = Column("mastery_level").Counted();
    int RequiredExp = Column("required_exp");  // in total, not since the previous level
    std::vector<std::string> RewardIds = Column("reward_ids").In("RewardData");
    std::string RewardsIconPath = Column("rewards_icon_path");

    std::string IconPath() const { return RewardsIcon(RewardsIconPath, RewardIds); }
    bool HasReward() const { return !RewardIds.empty(); }
};

namespace DataManager {

inline const Table<MasteryLevelData, &MasteryLevelData::HeroId, &MasteryLevelData::MasteryLevel>
    MasteryLevelData{"MasteryLevelData"};

const Orvanta::MasteryLevelData* GetMasteryLevelData(int heroId, int level);
// Returns the experience between this level and the next one. 0 for the highest level.
float GetRequiredExpOfMasteryLevelSection(int heroId, int masteryLevel);

}  // namespace DataManager
}  // namespace Orvanta
