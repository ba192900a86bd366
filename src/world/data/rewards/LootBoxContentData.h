#pragma once

#include "data/tables/Table.h"

namespace Orvanta {

// A reward that a loot box can contain.
struct LootBoxContentData {
    int BoxContentId = Column("box_content_id").In("ContentData");
    std::string RewardId = Column("reward_id").In("RewardData");
    int Weight = Column("weight");  // relative chance among the rewards of the box
};

namespace DataManager {
inline const Table<LootBoxContentData> LootBoxContentData{"LootBoxContentData"};
}

}  // namespace Orvanta
