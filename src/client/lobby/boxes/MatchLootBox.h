#pragma once

#include <set>

#include "data/rewards/LootBoxTierData.h"

namespace Orvanta {

// The box that the player has won in a race. It first appears as a box of a lower tier. The player rolls, and
// some of the rolls raise it by a tier, until it has the tier that was won.
class MatchLootBox {
public:
    MatchLootBox() = default;  // without rolls, so it is never upgraded
    MatchLootBox(LootBoxTier target, int rollCount);

    LootBoxTier ShowingTier() const { return _showingTier; }
    int RollsLeft() const { return _rollCount - _proceedCount; }
    int RollCount() const { return _rollCount; }
    bool TryUpgrade();  // uses the next roll; returns true if that raises the tier

private:
    LootBoxTier _showingTier{};
    int _rollCount = 0, _proceedCount = 0;
    std::set<int> _upgradeTierTiming;  // the numbers of the rolls that raise the tier, from 1
};

}  // namespace Orvanta
