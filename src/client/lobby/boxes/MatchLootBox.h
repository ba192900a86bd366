#pragma once

#include <set>

#include "data/rewards/LootBoxTierData.h"

namespace Orvanta {

// The box of a race begins as a lesser one. The player rolls, and it climbs from tier to tier, up to the one that was won.
class MatchLootBox {
public:
    MatchLootBox() = default;  // what it is, it is
    MatchLootBox(LootBoxTier target, int rollCount);

    LootBoxTier ShowingTier() const { return _showingTier; }
    int RollsLeft() const { return _rollCount - _proceedCount; }
    int RollCount() const { return _rollCount; }
    bool TryUpgrade();  // takes the next roll; true if it climbs

private:
    LootBoxTier _showingTier{};
    int _rollCount = 0, _proceedCount = 0;
    std::set<int> _upgradeTierTiming;  // the rolls that make it climb, counted from 1
};

}  // namespace Orvanta
