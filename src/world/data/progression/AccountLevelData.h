#pragma once

#include "data/rewards/RewardData.h"

namespace Orvanta {

// A level of the player's account.
struct AccountLevelData {
    std::string TaskId = Column("task_id");  // the task that gives the rewards
    int AccountLevel = Column("account_level").Counted();
    int RequiredExp = Column("required_exp");  // in total, not since the previous level
    std::vector<std::string> RewardIds = Column("reward_ids").In("RewardData");
    std::string RewardsIconPath = Column("rewards_icon_path");
    std::string TargetStadiumId = Column("target_stadium_id").In("StadiumData");  // the stadium of this level

    std::string IconPath() const { return RewardsIcon(RewardsIconPath, RewardIds); }
    bool HasReward() const { return !RewardIds.empty(); }

    static const AccountLevelData& At(float exp);  // returns the level for this experience
};

namespace DataManager {

inline const Table<AccountLevelData, &AccountLevelData::AccountLevel> AccountLevelData{"AccountLevelData"};

// Returns the experience between this level and the next one. 0 for the highest level.
float GetRequiredExpOfAccountLevelSection(int accountLevel);

}  // namespace DataManager
}  // namespace Orvanta
