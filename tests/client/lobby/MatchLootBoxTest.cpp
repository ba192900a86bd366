/*
 * Opens many random loot boxes of various tiers and numbers of rolls, and checks how far below its
 * tier a box starts and that its rolls end exactly there.
 */
#include "lobby/boxes/MatchLootBox.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "core/GameInstance.h"
#include "core/Random.h"

namespace Orvanta {
namespace {

TEST(MatchLootBox, ClimbsToItsTier) {
    GameInstance instance;
    const GameInstance::Scope scope(instance);
    // The fixed seed makes a failure repeatable.
    LocalRandom() = Random(7);
    for (const LootBoxTier tier :
        {LootBoxTier::Common, LootBoxTier::Rare, LootBoxTier::Epic, LootBoxTier::Legendary})
        for (int rolls = 0; rolls <= 5; ++rolls)
            for (int run = 0; run < 50; ++run) {
                MatchLootBox box(tier, rolls);
                const int tiersToClimb = int(tier) - int(box.ShowingTier());
                const int maxTiers = std::min(int(tier), rolls);
                // A legendary box has to start two tiers lower if the rolls allow it. With one
                // roll it climbs one tier, and with none it shows its tier at once.
                const int minTiers = std::min(maxTiers, tier == LootBoxTier::Legendary ? 2 : 1);
                EXPECT_GE(tiersToClimb, minTiers);
                EXPECT_LE(tiersToClimb, maxTiers);
                bool hasClimbed = false;  // by the last roll
                while (box.RollsLeft() > 0) hasClimbed = box.Roll();
                EXPECT_EQ(box.ShowingTier(), tier);
                EXPECT_TRUE(hasClimbed || tier != LootBoxTier::Legendary || rolls == 0)
                    << "the last roll of a legendary box should upgrade it";
                EXPECT_FALSE(box.Roll());
            }
}

}  // namespace
}  // namespace Orvanta
