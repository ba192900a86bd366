#pragma once

#include "data/RarityType.h"
#include "data/tables/Table.h"

namespace Orvanta {

enum class LootBoxTier { Common, Rare, Epic, Legendary, SilverItem, GoldItem };

// Also accepts lower-case names: silver_item.
bool ReadCell(std::string_view text, LootBoxTier& into);

struct LootBoxTierData {
    int ContentId = Column("content_id").In("ContentData");
    LootBoxTier Tier = Column("tier").Fallback(LootBoxTier::Common);
    std::string TierString = Column("tier");
};

// Boxes are shown in the colours of a rarity. Returns this rarity for a tier.
RarityType GetRarity(LootBoxTier tier);

namespace DataManager {
inline const Table<LootBoxTierData, &LootBoxTierData::ContentId> LootBoxTierData{"LootBoxTierData"};
}

}  // namespace Orvanta
