#pragma once

#include <string>

// What the pass sells for gems: its next step, and its higher tiers.

namespace Orvanta::BattlePassPurchase {

// Asks the player whether he wants it, and buys it then. Who hasn't got enough hears where there is more.
void Ask(const std::string& productId);
std::string PriceText(const std::string& productId);  // empty if there is no such product

}  // namespace Orvanta::BattlePassPurchase
