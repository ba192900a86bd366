/*
 * Checks how rewards and loot boxes are presented to players: the icon that stands for a list of
 * rewards, the tier and rarity a loot box gets from its row, and the names of content types and
 * skin tiers. Each test first creates a TestTables, because the static members of DataManager
 * refer to the tables of the current game instance. After that a test either puts records straight
 * into the tables it needs or calls DataManager::Load, which reads the files.
 */
#include <gtest/gtest.h>

#include "data/DataManager.h"
#include "data/TestTables.h"
#include "data/heroes/CharacterSkinData.h"
#include "data/rewards/ContentDetailData.h"
#include "data/rewards/LootBoxTierData.h"
#include "data/rewards/RewardData.h"

namespace Orvanta {
namespace {

TEST(Rewards, ShowTheirOwnIconOrThatOfTheirOnlyContent) {
    const TestTables tables;
    decltype(DataManager::ContentData)::Records contents;
    contents.Add({.ID = 7, .IconPath = "gold"});
    DataManager::ContentData.Replace(contents);
    decltype(DataManager::RewardData)::Records rewards;
    rewards.Add({.ID = "a_bag", .ContentId = 7});
    // No content has the id 8, so this reward exists but leads to no icon; "nothing" in the cases
    // below lacks even a row.
    rewards.Add({.ID = "a_dream", .ContentId = 8});
    DataManager::RewardData.Replace(rewards);

    const struct {
        // A chosen icon wins over that of the content: "chest" with a_bag gives "chest", not
        // "gold".
        std::string chosen;
        // The content's icon is used for a list of exactly one entry. Even the same bag twice
        // gives no icon.
        std::vector<std::string> rewards;
        std::string icon;
    } cases[] = {
        {"", {"a_bag"}, "gold"},
        {"chest", {"a_bag"}, "chest"},
        {"", {"a_bag", "a_bag"}, ""},
        {"", {"a_dream"}, ""},
        {"", {"nothing"}, ""},
        {"", {}, ""},
    };
    for (const auto& c : cases) EXPECT_EQ(RewardsIcon(c.chosen, c.rewards), c.icon) << Join(c.rewards, ", ");
}

TEST(Rewards, TiersOfLootBoxesCanBeSpelledInSeveralWays) {
    TestTables tables;
    // Has to be written before Load, which reads the files.
    tables.Write("LootBoxTierData", "content_id\ttier\n1\tGoldItem\n2\tgold_item\n3\twooden\n");
    DataManager::Load();
    const struct {
        int content;
        const char* text;
        LootBoxTier tier;
        RarityType rarity;
    } cases[] = {
        {1, "GoldItem", LootBoxTier::GoldItem, RarityType::Epic},
        {2, "gold_item", LootBoxTier::GoldItem, RarityType::Epic},
        {3, "wooden", LootBoxTier::Common, RarityType::Common},
    };
    for (const auto& c : cases) {
        const LootBoxTierData& box = DataManager::LootBoxTierData[c.content];
        EXPECT_EQ(box.Tier, c.tier) << c.text;
        EXPECT_EQ(box.TierString, c.text);
        EXPECT_EQ(GetRarity(box.Tier), c.rarity) << c.text;
    }
    EXPECT_NE(tables.Problems().find("LootBoxTierData.tsv:4: tier: 'wooden' is wrong"), std::string::npos);
}

// The keys of these texts are built from enumerators, so no other test finds a missing one.
TEST(Rewards, OfEveryKindHaveAName) {
    const TestTables tables;
    DataManager::Load();
    // The name is empty past the last enumerator, which ends the loop; a gap between the values
    // would end it too early.
    for (size_t kind = 0; !EnumName(ContentType(kind)).empty(); ++kind)
        EXPECT_EQ(ContentDetailData{.ContentType = ContentType(kind)}.ContentTypeName().find("lootbox_"),
            std::string::npos)
            << "LocalizationData.tsv lacks "
            << ContentDetailData{.ContentType = ContentType(kind)}.ContentTypeName();
    for (const auto& [id, skin] : DataManager::SkinData)
        EXPECT_EQ(skin.SkinTierName().find("skin_ui_"), std::string::npos) << skin.SkinTierName();
}

}  // namespace
}  // namespace Orvanta
