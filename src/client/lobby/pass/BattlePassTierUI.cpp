#include "lobby/pass/BattlePassTierUI.h"

#include "lobby/pass/BattlePassPurchase.h"

namespace Orvanta {

REGISTER_COMPONENT(BattlePassTierUI)

static const char* ProductFor(BattlePassType tier, BattlePassType held) {
    if (tier == BattlePassType::VIP) return BattlePassPurchase::Vip;
    return held == BattlePassType::VIP ? BattlePassPurchase::VvipAfterVip : BattlePassPurchase::Vvip;
}

void BattlePassTierUI::OnCreated() {
    _btnBuy.Clicked().Add([this] { BattlePassPurchase::Ask(_productId); });
}

void BattlePassTierUI::ShowTier(BattlePassType held) {
    if (held == BattlePassType::None) held = BattlePassType::Normal;
    _productId = ProductFor(_tier, held);
    BattlePassPurchase::ShowPrice(_productId, _imgCurrency, _txtPrice);
    _btnBuy.SetActive(held < _tier);
    Self().SetSetting("held", held >= _tier);
}

}  // namespace Orvanta
