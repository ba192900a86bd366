#pragma once

#include "data/rewards/RewardData.h"

namespace Orvanta {

// The rewards for one of the first days on which a new player plays.
struct WelcomeAttendanceData {
    std::string TaskId = Column("task_id");  // the task that gives the rewards
    int Point = Column("point").Counted(0);  // the number of the day, from 0
    std::vector<std::string> RewardIds = Column("reward_ids").In("RewardData");
    std::string RewardsIconPath = Column("rewards_icon_path");

    std::string IconPath() const { return RewardsIcon(RewardsIconPath, RewardIds); }
};

namespace DataManager {
inline const Table<WelcomeAttendanceData, &WelcomeAttendanceData::Point> WelcomeAttendanceData{
    "WelcomeAttendanceData"};
}

}  // namespace Orvanta
