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
    ShowRandom() = Random(7);
    for (const LootBoxTier tier :
        {LootBoxTier::Common, LootBoxTier::Rare, LootBoxTier::Epic, LootBoxTier::Legendary})
        for (int rolls = 0; rolls <= 5; ++rolls)
            for (int time = 0; time < 50; ++time) {
                MatchLootBox box(tier, rolls);
                const int steps = int(tier) - int(box.ShowingTier()), maxSteps = std::min(int(tier), rolls);
                EXPECT_GE(steps, std::min(maxSteps, tier == LootBoxTier::Legendary ? 2 : 1));
                EXPECT_LE(steps, maxSteps);
                bool climbs = false;
                while (box.RollsLeft() > 0) climbs = box.Roll();
                EXPECT_EQ(box.ShowingTier(), tier);
                EXPECT_TRUE(climbs || tier != LootBoxTier::Legendary || rolls == 0)
                    << "the last roll of a legendary box should upgrade it";
                EXPECT_FALSE(box.Roll());
            }
}

}  // namespace
}  // namespace Orvanta
