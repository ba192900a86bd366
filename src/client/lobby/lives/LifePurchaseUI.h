#pragma once

#include "lobby/lives/LifePurchaseAdSlotUI.h"
#include "lobby/lives/LifePurchaseSlotUI.h"
#include "lobby/lives/NextLifeUI.h"
#include "presentation/IBaseUI.h"

namespace Orvanta {

// More tries for whoever has none left: for gems, or for watching an advertisement. It asks the backend first: lives may have
// come back meanwhile, or been used in another window.
class LifePurchaseUI final : public IBaseUI {
public:
    static Task<> OpenTab(LifePurchaseType tab);
    // Whoever has no life for the match can get some here instead.
    static Task<bool> HasLife(MatchType match);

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
