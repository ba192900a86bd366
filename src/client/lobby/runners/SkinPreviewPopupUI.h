#pragma once

#include "lobby/runners/SkinPreview.h"
#include "presentation/IBaseUI.h"

namespace Orvanta {

// A preview of a skin or a runner that the player doesn't have, with a button to buy it if it is for sale.
class SkinPreviewPopupUI final : public IBaseUI {
public:
    // Opens a preview in which the player can buy the skin, or the runner if this is its default skin. Players
    // in a party only get a message that the shop is closed.
    static void Offer(int heroId, int skinId);
    // `product` is what the player buys in order to get the skin. If it is null, the product in the skin's
    // table row is used. `afterPurchase` is called only after a successful purchase, and should close this
    // popup.
    static void Open(
        int skinId, std::function<void()> afterPurchase = {}, const ProductData* product = nullptr);

private:
    bool IsOverlay() const override { return true; }
    void OnCreated() override;
    void OnClose() override { _preview->Clear(); }

    Button _btnClose;
    Ref<SkinPreview> _preview;
    BIND(_btnClose, _preview)
};

}  // namespace Orvanta
