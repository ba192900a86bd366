#pragma once

#include "lobby/runners/SkinPreview.h"
#include "presentation/IBaseUI.h"

namespace Orvanta {

// A skin, or a runner, before it is bought.
class SkinPreviewPopupUI final : public IBaseUI {
public:
    // `product` is what sells it, if not that which the skin itself names. What follows from buying it is up to the caller,
    // also to close this.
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
