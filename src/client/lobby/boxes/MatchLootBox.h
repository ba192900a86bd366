#pragma once

#include <set>

#include "data/rewards/LootBoxTierData.h"

namespace Orvanta {

// The displayed tier of a box that the player has won in a race. The box first looks like one of a lower
// tier. The player then rolls it several times, and some of the rolls raise the displayed tier by one, until
// it is the tier that was won. The contents don't depend on the rolls.
class MatchLootBox {
public:
    MatchLootBox() = default;  // a common box without rolls
    MatchLootBox(LootBoxTier target, int rollCount);

    LootBoxTier ShowingTier() const { return _showingTier; }
    int RollsLeft() const { return _rollCount - _proceedCount; }
    int RollCount() const { return _rollCount; }
    bool Roll();  // returns true if this roll has raised the tier

private:
    LootBoxTier _showingTier{};
    int _rollCount = 0;
    int _proceedCount = 0;             // the number of rolls so far
    std::set<int> _upgradeTierTiming;  // the numbers of the rolls that raise the tier, from 1
};

}  // namespace Orvanta
