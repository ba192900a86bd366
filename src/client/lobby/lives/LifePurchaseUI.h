#pragma once

#include "lobby/lives/LifePurchaseAdSlotUI.h"
#include "lobby/lives/LifePurchaseSlotUI.h"
#include "lobby/lives/NextLifeUI.h"
#include "presentation/IBaseUI.h"

namespace Orvanta {

// Offers more lives, for gems or for watching an advertisement. Updates the account from the backend first,
// because lives may have been refilled meanwhile, or used in another window.
class LifePurchaseUI final : public IBaseUI {
public:
    static Task<> OpenTab(LifePurchaseType tab);
    // Returns true if the player has a life for the match. Otherwise opens this popup and returns false.
    static Task<bool> CheckLifeOrOfferPurchase(MatchType match);

private:
    bool IsOverlay() const override { return true; }
    void OnCreated() override;
    static void Show(LifePurchaseType tab);

    Ref<LifePurchaseSlotUI> _purchaseSlot;
    Ref<LifePurchaseAdSlotUI> _adSlot;
    Ref<NextLifeUI> _nextLife;
    Button _closeButton;
    BIND(_purchaseSlot, _adSlot, _nextLife, _closeButton)
};

}  // namespace Orvanta
