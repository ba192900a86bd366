#include "lobby/pass/BattlePassTierUI.h"

#include "lobby/pass/BattlePassPurchase.h"

namespace Orvanta {

REGISTER_COMPONENT(BattlePassTierUI)

static const char* ProductFor(BattlePassType tier, BattlePassType playerTier) {
    if (tier == BattlePassType::VIP) return BattlePassPurchase::Vip;
    const bool hasVip = playerTier == BattlePassType::VIP;
    return hasVip ? BattlePassPurchase::VvipAfterVip : BattlePassPurchase::Vvip;
}

void BattlePassTierUI::OnCreated() {
    _btnBuy.Clicked().Add([this] { BattlePassPurchase::AskToConfirm(_productId); });
}

void BattlePassTierUI::ShowTier(BattlePassType playerTier) {
    // Players without a pass have the free tier. Their type, BattlePassType::None, can't be compared with a
    // tier, because it is the highest value of the enum.
    if (playerTier == BattlePassType::None) playerTier = BattlePassType::Normal;
    const bool hasTier = playerTier >= _tier;
    _productId = ProductFor(_tier, playerTier);
    BattlePassPurchase::ShowPrice(_productId, _imgCurrency, _txtPrice);
    _btnBuy.SetActive(!hasTier);
    Self().SetSetting("owned", hasTier);
}

}  // namespace Orvanta
