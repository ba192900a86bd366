#pragma once

#include <string>

#include "screens/Widgets.h"

// Sells the next step and the higher tiers of the pass, for gems.

namespace Orvanta::BattlePassPurchase {

// The products with which players buy a tier of the pass. VVIP is cheaper for players who have VIP already.
inline constexpr const char* Vip = "battle_pass_vip";
inline constexpr const char* Vvip = "battle_pass_vvip";
inline constexpr const char* VvipAfterVip = "battle_pass_vvip_after_vip";

// Asks the player to confirm, then buys the product. If the player can't pay, calls ShopUI::OpenChargePopup
// instead.
void AskToConfirm(const std::string& productId);
void ShowPrice(const std::string& productId, const Image& currencyIcon, const Text& priceText);

}  // namespace Orvanta::BattlePassPurchase
