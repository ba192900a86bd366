/*
 * Shows the price of the configured skip product whenever the panel is enabled, and offers to buy
 * it on a press.
 */
#include "lobby/pass/BattlePassSkipPanel.h"

#include "data/constants/GameConfigData.h"
#include "lobby/pass/BattlePassPurchase.h"

namespace Orvanta {

REGISTER_COMPONENT(BattlePassSkipPanel)

void BattlePassSkipPanel::OnCreated() {
    // The product id is read from the config at each press, not stored when the panel is created.
    _btnSkip.Clicked().Add(
        [] { BattlePassPurchase::AskToConfirm(DataManager::GameConfig->BattlePassSkipProductId); });
}

void BattlePassSkipPanel::SetPanel() const {
    BattlePassPurchase::ShowPrice(
        DataManager::GameConfig->BattlePassSkipProductId, _imgCurrency, _txtSkipCost);
}

}  // namespace Orvanta
