#pragma once

#include "data/tables/Table.h"

namespace Orvanta {

// The rewards of a task that isn't a mission.
struct OtherTaskData {
    std::string TaskId = Column("task_id");
    std::vector<std::string> RewardIds = Column("reward_ids").In("RewardData");
};

namespace DataManager {
inline const Table<OtherTaskData, &OtherTaskData::TaskId> EventData{"EventData"};
inline const Table<OtherTaskData, &OtherTaskData::TaskId> MailTaskData{"MailTaskData"};
inline const Table<OtherTaskData, &OtherTaskData::TaskId> OtherTaskData{"OtherTaskData"};
}  // namespace DataManager

}  // namespace Orvanta
