#pragma once

#include "events/EventBus.h"
#include "lobby/lives/LifePurchaseType.h"
#include "lobby/rewards/ContentSlotUI.h"

namespace Orvanta {

// Sells lives for gems. If the player doesn't have enough gems, a message says where to get more.
class LifePurchaseSlotUI final : public View, Listener<UserDataSyncEvent> {
public:
    void Refresh(LifePurchaseType tab);

private:
    void OnCreated() override;
    void OnEnabled() override { StartListening(); }
    void OnDisabled() override { StopListening(); }
    void OnEvent(const UserDataSyncEvent& /*account*/) override { Refresh(_tabType); }
    void OnClickPurchase();

    LifePurchaseType _tabType{};

    Ref<ContentSlotUI> _reward;
    Image _currencyIcon;
    Text _priceText;
    Button _purchaseButton;
    BIND(_reward, _currencyIcon, _priceText, _purchaseButton)
};

}  // namespace Orvanta
