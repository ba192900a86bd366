#pragma once

#include "data/rewards/RewardData.h"

namespace Orvanta {

// A step of the account, whichever runner earned it.
struct AccountLevelData {
    std::string TaskId = Column("task_id");  // claims its rewards
    int AccountLevel = Column("account_level").Counted();
    int RequiredExp = Column("required_exp");  // in all, not since the level before
    std::vector<std::string> RewardIds = Column("reward_ids").In("RewardData");
    std::string RewardsIconPath = Column("rewards_icon_path");
    std::string TargetStadiumId = Column("target_stadium_id").In("StadiumData");  // it lies there

    std::string IconPath() const { return RewardsIcon(RewardsIconPath, RewardIds); }
    bool HasReward() const { return !RewardIds.empty(); }

    static const AccountLevelData& At(float exp);  // the one that so much experience has reached
};

namespace DataManager {

inline const Table<AccountLevelData, &AccountLevelData::AccountLevel> AccountLevelData{"AccountLevelData"};

// From this level to the next; 0 at the highest.
float GetRequiredExpOfAccountLevelSection(int accountLevel);

}  // namespace DataManager
}  // namespace Orvanta
