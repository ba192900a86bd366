#pragma once

#include "data/RarityType.h"
#include "data/tables/Table.h"

namespace Orvanta {

enum class LootBoxTier { Common, Rare, Epic, Legendary, SilverItem, GoldItem };

// Also takes the names in lower case: silver_item.
bool ReadCell(std::string_view text, LootBoxTier& into);

struct LootBoxTierData {
    int ContentId = Column("content_id").In("ContentData");
    LootBoxTier Tier = Column("tier").Fallback(LootBoxTier::Common);
    std::string TierString = Column("tier");
};

// For the colours of the box.
RarityType GetRarity(LootBoxTier tier);

namespace DataManager {
inline const Table<LootBoxTierData, &LootBoxTierData::ContentId> LootBoxTierData{"LootBoxTierData"};
}

}  // namespace Orvanta
