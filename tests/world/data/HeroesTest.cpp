/*
 * Checks that the rows of different tables fit together for runners, skins, skills and items. The
 * first test fills two tables of skins with its own records to test GetSkin. The others load the
 * game's tables and follow the ids in one row to the rows of other tables, so that a failure names
 * the row to correct.
 */
#include <gtest/gtest.h>

#include "data/DataManager.h"
#include "data/TestTables.h"
#include "data/buffs/BuffData.h"
#include "data/effects/EffectData.h"
#include "data/heroes/CharacterSkinData.h"
#include "data/heroes/HeroData.h"
#include "data/heroes/HeroLevelData.h"
#include "data/heroes/HeroParryData.h"
#include "data/items/ItemData.h"
#include "data/localization/LocalizationManager.h"
#include "data/skills/SkillData.h"
#include "data/skills/SkillLevelData.h"

namespace Orvanta {
namespace {

TEST(Heroes, WearTheirOwnSkins) {
    const TestTables tables;
    decltype(DataManager::CharacterSkinData)::Records byHero;
    decltype(DataManager::SkinData)::Records all;
    // Both tables get the same skins: two for hero 2 and one for hero 3. Only the first pair names
    // its type, and the others take it over.
    for (const auto& [hero, skin] : {std::pair(2, 5), {2, 6}, {3, 7}}) {
        byHero.Add({.HeroId = hero, .ID = skin});
        all.Add({.HeroId = hero, .ID = skin});
    }
    DataManager::CharacterSkinData.Replace(byHero);
    DataManager::SkinData.Replace(all);

    EXPECT_EQ(DataManager::GetSkin(7)->HeroId, 3);
    EXPECT_EQ(DataManager::GetSkin(7, 3)->HeroId, 3);
    // With a second argument, the skin must also belong to that hero. Skin 7 belongs to hero 3, so
    // asking for it with hero 2 finds nothing.
    EXPECT_FALSE(DataManager::GetSkin(7, 2));
    EXPECT_FALSE(DataManager::GetSkin(8));
}

// The rules look up these rows during a race, where a missing one would cause an error.
TEST(Heroes, OfTheGameHaveAllRowsThatRacesNeed) {
    const TestTables tables;
    DataManager::Load();
    for (const HeroData& hero : DataManager::AllHeroes()) {
        SCOPED_TRACE(hero.FullName());
        // Passing the hero's ID makes this fail if the default skin belongs to another runner, not
        // only if it doesn't exist.
        const CharacterSkinData* skin = DataManager::GetSkin(hero.DefaultSkin, hero.ID);
        ASSERT_TRUE(skin);
        EXPECT_TRUE(skin->BotAvailable);

        const HeroParryData& parry = DataManager::HeroesParryData[hero.ID];
        EXPECT_TRUE(DataManager::Buffs.Find(parry.BuffId));
        EXPECT_TRUE(DataManager::Buffs.Find(parry.AdditionalBuffId));

        // Only the part before the first '|' is a key: 'a|b' is looked up as 'a'. Without a '|',
        // find returns npos and substr keeps the whole text.
        const std::string hitText = hero.HitActionText.substr(0, hero.HitActionText.find('|'));
        EXPECT_TRUE(LocalizationManager::Storage.Find(hitText)) << hitText;

        const auto& levels = DataManager::HeroesLevelData[hero.ID];
        // The first runner in the table sets the number of levels for all. If it is 3, the loop
        // below demands exactly the levels 1, 2 and 3, so neither a gap nor a start at 0 goes
        // unnoticed.
        EXPECT_EQ(levels.Size(), DataManager::HeroesLevelData.begin()->second.Size());
        for (size_t level = 1; level <= levels.Size(); ++level) {
            ASSERT_TRUE(levels.Find(int(level))) << level;
            EXPECT_TRUE(DataManager::GetSkillLevelData(hero.SkillId, int(level))) << level;
        }
    }
}

// An effect whose delay is longer than its skill would never appear.
TEST(Skills, OfTheGameLastUntilAllTheirEffectsHaveAppeared) {
    const TestTables tables;
    DataManager::Load();
    for (const auto& [id, skill] : DataManager::Skills) {
        if (skill.AnimationName.empty()) continue;  // without an animation, all effects appear at once
        // A delay as long as the skill itself is still accepted.
        for (const int effect : skill.EffectIds)
            EXPECT_LE(DataManager::EffectData[effect].DelayTime, skill.Length)
                << "Skills.tsv: " << id << ": length, EffectData.tsv: " << effect << ": delay_time";
    }
}

TEST(Items, HaveParametersForEveryLevel) {
    const TestTables tables;
    DataManager::Load();
    for (const auto& [id, item] : DataManager::Items) {
        // The highest level is one more than the number of upgrades: four rows for a rarity demand
        // parameters for the levels 1 to 5. An item without upgrades still needs those of level 1.
        const int highest = int(DataManager::ItemUpgradeData[item.RarityType].Size()) + 1;
        for (int level = 1; level <= highest; ++level)
            EXPECT_TRUE(DataManager::GetSkillLevelData(item.SkillID, level)) << item.Name() << " " << level;
        EXPECT_FALSE(item.EffectIds.empty()) << item.Name();
    }
}

// Races create the effects that Items.tsv names, while tests and the checks of tables also use those of
// Skills.tsv.
TEST(Items, HaveTheEffectsOfTheirSkills) {
    const TestTables tables;
    DataManager::Load();
    for (const auto& [id, item] : DataManager::Items)
        EXPECT_EQ(item.EffectIds, DataManager::Skills[item.SkillID].EffectIds)
            << "effect_ids differ: Items.tsv: " << id << ", Skills.tsv: " << item.SkillID;
}

TEST(Items, HaveAProbabilityForEachRank) {
    const TestTables tables;
    DataManager::Load();
    // Compares only the lengths of the two lists, for each number of players and each rank. The
    // sum of the percentages is not looked at.
    for (const auto& [players, ranks] : DataManager::RankBasedItems)
        for (const auto& [rank, chances] : ranks)
            EXPECT_EQ(chances.ItemIDs.size(), chances.ItemPercentages.size()) << players << ", " << rank;
}

}  // namespace
}  // namespace Orvanta
