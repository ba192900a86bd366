#pragma once

#include "data/tables/Table.h"

namespace Orvanta {

// What a loot box can hold.
struct LootBoxContentData {
    int BoxContentId = Column("box_content_id").In("ContentData");
    std::string RewardId = Column("reward_id").In("RewardData");
    int Weight = Column("weight");  // among all that this box can hold
};

namespace DataManager {
inline const Table<LootBoxContentData> LootBoxContentData{"LootBoxContentData"};
}

}  // namespace Orvanta
