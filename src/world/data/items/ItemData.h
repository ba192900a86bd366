#pragma once

#include "data/RarityType.h"
#include "data/items/DeckItemType.h"
#include "data/tables/Table.h"

namespace Orvanta {

// An item, which runners pick up and use in races.
struct ItemData {
    int ID = Column("id");
    std::string IconPath = Column("icon_path");
    int ItemCount = Column("item_count");           // number of uses per pick-up
    int SkillID = Column("skill_id").In("Skills");  // also has the item's name and description
    // Each use of the item creates all of these effects, but counts as only one of the ItemCount uses.
    std::vector<int> EffectIds = Column("effect_ids").In("EffectData");
    Orvanta::RarityType RarityType = Column("rarity_type").In("DismantleData");
    DeckItemType ItemType = Column("item_type");
    int UnlockAccountLevel = Column("unlock_account_level");
    float CountCoolDown = Column("count_cooldown");  // seconds between two uses of one pick-up
    float SkillRecoveryOnItemUse = Column("skill_recovery_on_item_use");  // added to the hero's skill gauge
    // Describes the clip on the item's card, such as "thrown Bola". The first word says how the item is used;
    // ItemClip.qml has all such words. The second one is the item's model, if the clip shows it.
    std::string VideoPath = Column("video_path");

    // These functions throw std::out_of_range if SkillID isn't the id of a skill.
    std::string Name() const;
    std::string Description() const;
};

// Values that all items of a rarity share.
struct ItemRarityData {
    Orvanta::RarityType RarityType = Column("rarity_type");
    float CoolDown = Column("cooldown");  // seconds from the pick-up until the item can be used
    std::string ColorHexCode = Column("hex_code");
};

struct ItemUpgradeData {
    int Level = Column("level").Counted();  // before the upgrade
    Orvanta::RarityType RarityType = Column("rarity_type");
    int GoldCost = Column("gold_cost");
    int CardCost = Column("card_cost");
};

// What players get for each card that they dismantle.
struct DismantleData {
    Orvanta::RarityType RarityType = Column("rarity_type");
    int Gold = Column("gold");
};

// Not used yet: the items that a runner with this rank can get. ItemPercentages contains the chance of each
// item, in the same order.
struct RankBasedItemsData {
    int NumberOfPlayer = Column("number_of_player");
    int Rank = Column("rank");
    std::vector<int> ItemIDs = Columns("item_id").In("Items");
    std::vector<int> ItemPercentages = Columns("item_percentage");
};

// The items of a new account.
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
