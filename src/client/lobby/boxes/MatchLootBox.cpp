#include "lobby/boxes/MatchLootBox.h"

#include <algorithm>

#include "core/Random.h"

namespace Orvanta {

// Chooses at random how many rolls raise the tier of the box: at least 2 for a legendary box, none for a
// common one, and at least 1 for all others. If the box has fewer rolls, all of them raise the tier.
static int TierIncreaseRange(LootBoxTier target, int rollCount) {
    const int maximum = std::min(int(target), rollCount);
    const int wantedMinimum = target == LootBoxTier::Legendary ? 2 : 1;
    const int minimum = std::min(wantedMinimum, maximum);
    return LocalRandom().Int(minimum, maximum + 1);
}

// Chooses at random which rolls raise the tier. For a legendary box, the last roll is one of them.
MatchLootBox::MatchLootBox(LootBoxTier target, int rollCount) : _rollCount(std::max(rollCount, 0)) {
    const int upgradeCount = TierIncreaseRange(target, _rollCount);
    _showingTier = LootBoxTier(int(target) - upgradeCount);
    if (target == LootBoxTier::Legendary && upgradeCount > 0) _upgradeTierTiming.insert(_rollCount);
    while (int(_upgradeTierTiming.size()) < upgradeCount)
        _upgradeTierTiming.insert(LocalRandom().Int(1, _rollCount + 1));
}

bool MatchLootBox::Roll() {
    if (RollsLeft() == 0) return false;
    ++_proceedCount;
    if (!_upgradeTierTiming.contains(_proceedCount)) return false;
    _showingTier = LootBoxTier(int(_showingTier) + 1);
    return true;
}

}  // namespace Orvanta
