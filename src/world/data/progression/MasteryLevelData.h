#pragma once

#include "data/rewards/RewardData.h"

namespace Orvanta {

// How well the player knows one runner.
struct MasteryLevelData {
    std::string TaskId = Column("task_id");  // claims its rewards
    int HeroId = Column("hero_id").In("Heroes");
    int MasteryLevel = Column("mastery_level").Counted();
    int RequiredExp = Column("required_exp");  // in all, not since the level before
    std::vector<std::string> RewardIds = Column("reward_ids").In("RewardData");
    std::string RewardsIconPath = Column("rewards_icon_path");

    std::string IconPath() const { return RewardsIcon(RewardsIconPath, RewardIds); }
    bool HasReward() const { return !RewardIds.empty(); }
};

namespace DataManager {

inline const Table<MasteryLevelData, &MasteryLevelData::HeroId, &MasteryLevelData::MasteryLevel>
    MasteryLevelData{"MasteryLevelData"};

const Orvanta::MasteryLevelData* GetMasteryLevelData(int heroId, int level);
// From this level to the next; 0 at the highest.
float GetRequiredExpOfMasteryLevelSection(int heroId, int masteryLevel);

}  // namespace DataManager
}  // namespace Orvanta
