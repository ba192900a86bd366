#pragma once

#include "data/tables/Table.h"

namespace Orvanta {

// An amount of something that players can get. Tasks, products and loot boxes refer to rewards by their ids.
struct RewardData {
    std::string ID = Column("reward_id");
    int ContentId = Column("content_id").Default(0).In("ContentData").Filled();
    int Amount = Column("amount").Default(1);
};

// A loot box that players can win in a race.
struct ClaimableLootBoxTaskData {
    std::string TaskId = Column("task_id");
    std::vector<std::string> RewardIds = Column("reward_ids").In("RewardData");  // the first one is the box
    int Weight = Column("weight");  // relative chance of this box
};

// The rewards for watching an advertisement.
struct AdvertisementData {
    std::string TaskId = Column("task_id");
    std::vector<std::string> RewardIds = Column("reward_ids").In("RewardData");
};

// An item that players own until they use it.
struct ConsumableData {
    int ID = Column("id");
    std::vector<std::string> RewardIds = Column("reward_ids").In("RewardData");  // rewards for using one
    int AtStart = Column("at_start");  // number that each player starts with
};

std::string IconOfReward(const std::string& rewardId);  // empty if there is no such reward

// Returns the icon for a list of rewards. This is `chosenIcon` if it isn't empty, otherwise the icon of the
// only reward. Returns an empty text if there are several rewards or none.
std::string RewardsIcon(const std::string& chosenIcon, const std::vector<std::string>& rewardIds);

namespace DataManager {

inline const Table<RewardData, &RewardData::ID> RewardData{"RewardData"};
inline const Table<ClaimableLootBoxTaskData, &ClaimableLootBoxTaskData::TaskId> ClaimableLootBoxTaskData{
    "ClaimableLootBoxTaskData"};
inline const Table<AdvertisementData, &AdvertisementData::TaskId> AdvertisementData{"AdvertisementData"};
inline const Table<ConsumableData, &ConsumableData::ID> ConsumableData{"ConsumableData"};

}  // namespace DataManager
}  // namespace Orvanta
