/*
 * Tests lookups of levels, pass steps and rating tiers on small tables of its own, then checks the
 * game's tables for consistency. Tests of a rule hand their records to Replace, while tests of the
 * game's data call Load. The latter walk through neighbouring rows, where ranges must join and the
 * experience must rise, and follow rewards to the items they contain.
 */
#include <gtest/gtest.h>

#include <limits>
#include <set>

#include "data/DataManager.h"
#include "data/TestTables.h"
#include "data/bots/BotTierConfig.h"
#include "data/constants/GameConfigData.h"
#include "data/heroes/HeroData.h"
#include "data/items/ItemData.h"
#include "data/progression/AccountLevelData.h"
#include "data/progression/BattlePassData.h"
#include "data/progression/MasteryLevelData.h"
#include "data/progression/MmrTierData.h"
#include "data/progression/StadiumData.h"

namespace Orvanta {
namespace {

TEST(Progression, LevelsKnowTheExperienceThatTheNextOneNeeds) {
    const TestTables tables;
    decltype(DataManager::AccountLevelData)::Records levels;
    // The experience is a total since the start, not the amount for one level, so the expected
    // values below are differences.
    for (const auto& [level, exp] : {std::pair(1, 40), {2, 100}, {3, 250}})
        levels.Add({.AccountLevel = level, .RequiredExp = exp});
    DataManager::AccountLevelData.Replace(levels);

    // Level 0 needs the whole 40 of level 1, level 1 needs 100 - 40 = 60 and level 2 needs 250 -
    // 100 = 150. Nothing follows the last level, so it needs 0, like any level beyond it.
    const struct {
        int level;
        float needed;
    } cases[] = {{0, 40}, {1, 60}, {2, 150}, {3, 0}, {9, 0}};
    for (const auto& c : cases)
        EXPECT_EQ(DataManager::GetRequiredExpOfAccountLevelSection(c.level), c.needed) << c.level;
    EXPECT_EQ(DataManager::GetRequiredExpOfMasteryLevelSection(1, 1), 0);  // this runner has no levels
}

TEST(Progression, ThePassHasOnlyTheStepsOfItsSeason) {
    const TestTables tables;
    decltype(DataManager::BattlePassData)::Records steps;
    // The size is taken before the step is added, so the ids are spring_0, summer_1 and spring_2.
    // They show that the lookup leaves out the middle step and keeps the order of the others.
    for (const char* season : {"spring", "summer", "spring"})
        steps.Add({.TaskId = Format("{0}_{1}", season, steps.Size()), .SeasonId = season});
    DataManager::BattlePassData.Replace(steps);

    std::vector<std::string> found;
    for (const BattlePassData& step : DataManager::GetBattlePassDataWithSeasonId("spring"))
        found.push_back(step.TaskId);
    EXPECT_EQ(Join(found, ", "), "spring_0, spring_2");
}

TEST(Progression, EveryRatingHasItsTier) {
    const TestTables tables;
    // Neighbours share a bound, which belongs to the upper tier: 0 is already 'pro' and 40 already
    // 'star'. Ratings below or above all ranges get the first or the last tier.
    DataManager::MmrTierData.Replace({{
        {.OrdinalMin = -50, .OrdinalMax = 0, .NameKey = "amateur"},
        {.OrdinalMin = 0, .OrdinalMax = 40, .NameKey = "pro"},
        {.OrdinalMin = 40, .OrdinalMax = 90, .NameKey = "star"},
    }});
    // NaN is neither less nor greater than any bound, so every comparison with it is false. It
    // must still get a tier, and the test expects the last one.
    const struct {
        double rating;
        const char* tier;
    } cases[] = {
        {-1000, "amateur"},
        {-0.1, "amateur"},
        {0, "pro"},
        {40, "star"},
        {1000, "star"},
        {std::numeric_limits<double>::quiet_NaN(), "star"},
    };
    for (const auto& c : cases) EXPECT_EQ(MmrTierData::GetTierData(c.rating).NameKey, c.tier) << c.rating;
}

TEST(Progression, TiersOfTheGameFollowOneAnother) {
    const TestTables tables;
    DataManager::Load();
    const auto& tiers = *DataManager::MmrTierData;
    // Starts at the second tier, as each one is compared with the tier before it. The bounds must
    // be exactly equal, since a gap or an overlap would make the tier of a rating unclear.
    for (size_t i = 1; i < tiers.size(); ++i) {
        EXPECT_EQ(tiers[i - 1].OrdinalMax, tiers[i].OrdinalMin) << tiers[i].Name();
        // Several tiers can share a main grade, but from one tier to the next it may rise by one
        // at most.
        EXPECT_LE(tiers[i].MainTierGrade - tiers[i - 1].MainTierGrade, 1) << tiers[i].Name();
    }
    // Starts with the minimum of Amateur1 and then takes over the maximum of each ranked tier, so
    // every following tier must begin exactly where the previous one ends.
    float expectedMin = DataManager::BotTiers[TierType::Amateur1].MmrMin;
    for (const auto& [tier, bots] : DataManager::BotTiers) {
        if (tier == TierType::Novice) continue;  // only for matches that aren't ranked
        EXPECT_EQ(bots.MmrMin, expectedMin) << "BotTiers.tsv: " << EnumName(tier);
        expectedMin = bots.MmrMax;
    }
}

// A level must not reward players with an item that is unlocked at a later level.
TEST(Progression, EveryLevelBringsSomethingThatCanBeUsed) {
    const TestTables tables;
    DataManager::Load();
    std::set<std::string> stadiums;
    // Lies below zero so that the first level may require no experience. After that, two levels
    // with the same total already fail.
    int previousExp = -1;
    for (const auto& [number, level] : DataManager::AccountLevelData) {
        EXPECT_TRUE(level.HasReward()) << level.TaskId;
        EXPECT_GT(level.RequiredExp, previousExp) << level.TaskId;
        previousExp = level.RequiredExp;
        stadiums.insert(level.TargetStadiumId);
        for (const std::string& id : level.RewardIds) {
            // Rewards that aren't items are not found here and pass. An item must be unlocked at
            // the level of its reward or earlier: a reward at level 5 may contain an item of level
            // 5, but not one of level 6.
            const ItemData* item = DataManager::Items.Find(DataManager::RewardData[id].ContentId);
            EXPECT_TRUE(!item || item->UnlockAccountLevel <= number) << id;
        }
    }
    // The set counts a stadium once even if several levels lead to it.
    EXPECT_EQ(stadiums.size(), DataManager::StadiumData->Size()) << "expected levels for each stadium";

    for (const HeroData& hero : DataManager::AllHeroes()) {
        const auto* levels = DataManager::MasteryLevelData.Find(hero.ID);
        // Without levels the pointer is null and the lines below would follow it, so the assertion
        // ends the test here.
        ASSERT_TRUE(levels) << hero.FullName();
        EXPECT_TRUE(levels->Find(1)) << hero.FullName();
        for (const auto& [number, level] : *levels) EXPECT_TRUE(level.HasReward()) << level.TaskId;
    }
}

TEST(Progression, EachWeeklyMilestoneHasATaskAndAReward) {
    const TestTables tables;
    DataManager::Load();
    const GameConfigValues& config = *DataManager::GameConfig;
    // Only the lengths are compared: five milestones need five tasks and five rewards.
    EXPECT_EQ(config.WeeklyMissionTaskIds.size(), config.WeeklyMissionMilestones.size());
    EXPECT_EQ(config.WeeklyMissionRewardIds.size(), config.WeeklyMissionMilestones.size());
}

}  // namespace
}  // namespace Orvanta
