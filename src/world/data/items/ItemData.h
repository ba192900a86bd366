#pragma once

#include "data/RarityType.h"
#include "data/items/DeckItemType.h"
#include "data/tables/Table.h"

namespace Orvanta {

// A power-up that runners take into a race in their deck.
struct ItemData {
    int ID = Column("id");
    std::string IconPath = Column("icon_path");
    int ItemCount = Column("item_count");           // uses that one pick-up gives
    int SkillID = Column("skill_id").In("Skills");  // has the item's name and description
    std::vector<int> EffectIds = Column("effect_ids").In("EffectData");  // one for each use
    Orvanta::RarityType RarityType = Column("rarity_type").In("DismantleData");
    DeckItemType ItemType = Column("item_type");
    int UnlockAccountLevel = Column("unlock_account_level");
    float CountCoolDown = Column("count_cooldown");  // seconds between two uses of one pick-up
    float SkillRecoveryOnItemUse = Column("skill_recovery_on_item_use");  // for the gauge of the hero's skill
    std::string VideoPath = Column("video_path");

    // These throw if the skill isn't there.
    std::string Name() const;
    std::string Description() const;
};

// What items of one rarity have in common.
struct ItemRarityData {
    Orvanta::RarityType RarityType = Column("rarity_type");
    float CoolDown = Column("cooldown");  // seconds from the pick-up to its first use
    std::string ColorHexCode = Column("hex_code");
};

struct ItemUpgradeData {
    int Level = Column("level").Counted();
    Orvanta::RarityType RarityType = Column("rarity_type");
    int GoldCost = Column("gold_cost");
    int CardCost = Column("card_cost");
};

// For each card that the player gives back.
struct DismantleData {
    Orvanta::RarityType RarityType = Column("rarity_type");
    int Gold = Column("gold");
};

// What a runner may draw at a place in the race. The nth weight belongs to the nth item.
struct RankBasedItemsData {
    int NumberOfPlayer = Column("number_of_player");
    int Rank = Column("rank");
    std::vector<int> ItemIDs = Columns("item_id").In("Items");
    std::vector<int> ItemPercentages = Columns("item_percentage");
};

// What a new account has.
struct BasicUserData {
    std::vector<int> StartingDeckItemIds = Column("starting_deckitems").SplitAt('|').In("Items");
    std::vector<int> EquippedDeckItemIds = Column("equipped_deckitems").SplitAt('|').In("Items");
};

namespace DataManager {

inline const Table<ItemData, &ItemData::ID> Items{"Items"};
inline const Table<ItemRarityData, &ItemRarityData::RarityType> ItemRarityData{"ItemRarityData"};
inline const Table<ItemUpgradeData, &ItemUpgradeData::RarityType, &ItemUpgradeData::Level> ItemUpgradeData{
    "ItemUpgradeData"};
inline const Table<DismantleData, &DismantleData::RarityType> DismantleData{"DismantleData"};
inline const Table<RankBasedItemsData, &RankBasedItemsData::NumberOfPlayer, &RankBasedItemsData::Rank>
    RankBasedItems{"RankBasedItems"};
inline const NamedValues<BasicUserData> BasicUserData{"BasicUserData"};

}  // namespace DataManager
}  // namespace Orvanta
