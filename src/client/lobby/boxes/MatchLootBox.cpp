#include "lobby/boxes/MatchLootBox.h"

#include <algorithm>

#include "core/Random.h"

namespace Orvanta {

// Returns by how many tiers the box climbs, at random. A legendary box climbs at least 2 tiers if there are
// enough rolls.
static int TierIncreaseRange(LootBoxTier target, int rollCount) {
    const int maximum = std::min(int(target), rollCount);
    const int minimum = std::min(maximum, target == LootBoxTier::Legendary ? 2 : 1);
    return ShowRandom().Int(minimum, maximum + 1);
}

// Chooses at random which rolls raise the tier. For a legendary box, the last roll is one of them.
MatchLootBox::MatchLootBox(LootBoxTier target, int rollCount) : _rollCount(std::max(rollCount, 0)) {
    const int climbedTiers = TierIncreaseRange(target, _rollCount);
    _showingTier = LootBoxTier(int(target) - climbedTiers);
    if (target == LootBoxTier::Legendary && climbedTiers > 0) _upgradeTierTiming.insert(_rollCount);
    while (int(_upgradeTierTiming.size()) < climbedTiers)
        _upgradeTierTiming.insert(ShowRandom().Int(1, _rollCount + 1));
}

bool MatchLootBox::TryUpgrade() {
    if (RollsLeft() == 0 || !_upgradeTierTiming.contains(++_proceedCount)) return false;
    _showingTier = LootBoxTier(int(_showingTier) + 1);
    return true;
}

}  // namespace Orvanta
