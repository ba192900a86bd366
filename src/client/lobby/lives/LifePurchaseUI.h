#pragma once

#include "lobby/lives/LifePurchaseAdSlotUI.h"
#include "lobby/lives/LifePurchaseSlotUI.h"
#include "presentation/IBaseUI.h"

namespace Orvanta {

// More tries for whoever has none left: for gems, or for watching an advertisement.
class LifePurchaseUI final : public IBaseUI {
public:
    static void OpenTab(LifePurchaseType tab);

private:
    bool IsOverlay() const override { return true; }
    void OnCreated() override;

    Ref<LifePurchaseSlotUI> _purchaseSlot;
    Ref<LifePurchaseAdSlotUI> _adSlot;
    Button _closeButton;
    BIND(_purchaseSlot, _adSlot, _closeButton)
};

}  // namespace Orvanta
