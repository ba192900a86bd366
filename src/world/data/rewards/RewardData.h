#pragma once

#include "data/tables/Table.h"

namespace Orvanta {

// So much of one content. Whatever grants something names its rewards by these ids.
struct RewardData {
    std::string ID = Column("reward_id");
    int ContentId = Column("content_id").Default(0).In("ContentData").Filled();
    int Amount = Column("amount").Default(1);
};

// A loot box that a race can bring.
struct ClaimableLootBoxTaskData {
    std::string TaskId = Column("task_id");
    std::vector<std::string> RewardIds = Column("reward_ids").In("RewardData");  // the first is the box
    int Weight = Column("weight");  // of this box among all, when one is drawn
};

// What watching an advertisement brings.
struct AdvertisementData {
    std::string TaskId = Column("task_id");
    std::vector<std::string> RewardIds = Column("reward_ids").In("RewardData");
};

// Something that players keep until they use it up.
struct ConsumableData {
    int ID = Column("id");
    std::vector<std::string> RewardIds = Column("reward_ids").In("RewardData");  // what using one brings
    int AtStart = Column("at_start");                                            // that everybody has
};

// The icon that stands for rewards: the one chosen for them, else that of the only reward.
std::string RewardsIcon(const std::string& chosen, const std::vector<std::string>& rewardIds);

namespace DataManager {

inline const Table<RewardData, &RewardData::ID> RewardData{"RewardData"};
inline const Table<ClaimableLootBoxTaskData, &ClaimableLootBoxTaskData::TaskId> ClaimableLootBoxTaskData{
    "ClaimableLootBoxTaskData"};
inline const Table<AdvertisementData, &AdvertisementData::TaskId> AdvertisementData{"AdvertisementData"};
inline const Table<ConsumableData, &ConsumableData::ID> ConsumableData{"ConsumableData"};

}  // namespace DataManager
}  // namespace Orvanta
