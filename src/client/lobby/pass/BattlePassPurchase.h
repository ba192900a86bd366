#pragma once

#include <string>

#include "screens/Widgets.h"

// What the pass sells for gems: its next step, and its higher tiers.

namespace Orvanta::BattlePassPurchase {

inline constexpr const char* Vip = "battle_pass_vip";
inline constexpr const char* Vvip = "battle_pass_vvip";
inline constexpr const char* VvipAfterVip = "battle_pass_vvip_after_vip";

// Asks whether the player wants it, and buys it then. Who hasn't got enough hears where there is more.
void Ask(const std::string& productId);
void ShowPrice(const std::string& productId, const Image& currency, const Text& price);

}  // namespace Orvanta::BattlePassPurchase
