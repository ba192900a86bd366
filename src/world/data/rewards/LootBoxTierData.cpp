/*
 * Converts table cells to loot box tiers, and tiers to the rarity in whose colours a box is shown.
 */
#include "data/rewards/LootBoxTierData.h"

namespace Orvanta {

// The explicit template argument below selects the generic function. Without it, the call would
// choose this overload again and never end.
bool ReadCell(std::string_view text, LootBoxTier& into) {
    // Tables contain "SilverItem" or "silver_item". The generic ReadCell<...> for enumerations reads the
    // first form.
    if (ReadCell<LootBoxTier>(text, into)) return true;
    static const std::unordered_map<std::string_view, LootBoxTier> tiersByLowerCaseName = {
        {"common", LootBoxTier::Common},
        {"rare", LootBoxTier::Rare},
        {"epic", LootBoxTier::Epic},
        {"legendary", LootBoxTier::Legendary},
        {"silver_item", LootBoxTier::SilverItem},
        {"gold_item", LootBoxTier::GoldItem},
    };
    // The search is case-sensitive, so "silver_item" is found but "Silver_Item" isn't.
    const auto entry = tiersByLowerCaseName.find(text);
    if (entry == tiersByLowerCaseName.end()) return false;
    into = entry->second;
    return true;
}

// The two item tiers share the rarity of a normal tier: SilverItem gives Rare, GoldItem gives
// Epic. Common is handled by the default.
RarityType GetRarity(LootBoxTier tier) {
    switch (tier) {
        case LootBoxTier::Rare:
        case LootBoxTier::SilverItem:
            return RarityType::Rare;
        case LootBoxTier::Epic:
        case LootBoxTier::GoldItem:
            return RarityType::Epic;
        case LootBoxTier::Legendary:
            return RarityType::Legendary;
        default:
            return RarityType::Common;
    }
}

}  // namespace Orvanta
