#pragma once

#include "data/rewards/RewardData.h"

namespace Orvanta {

// One of the days on which a new player comes back.
struct WelcomeAttendanceData {
    std::string TaskId = Column("task_id");  // claims its rewards
    int Point = Column("point").Counted(0);  // 0 on the first day
    std::vector<std::string> RewardIds = Column("reward_ids").In("RewardData");
    std::string RewardsIconPath = Column("rewards_icon_path");

    std::string IconPath() const { return RewardsIcon(RewardsIconPath, RewardIds); }
};

namespace DataManager {
inline const Table<WelcomeAttendanceData, &WelcomeAttendanceData::Point> WelcomeAttendanceData{
    "WelcomeAttendanceData"};
}

}  // namespace Orvanta
