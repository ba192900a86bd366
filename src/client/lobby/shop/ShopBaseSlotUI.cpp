#include "core/Text.h"
#include "data/localization/LocalizationManager.h"
#include "lobby/shop/ShopSubSlotUI.h"

namespace Orvanta {

// A product with the label that the catalogue gives it: "hot" or "bonus".
class ShopBaseSlotUI final : public ShopSubSlotUI {
    void Refresh(const ProductData& product) override {
        ShopSubSlotUI::Refresh(product);
        const bool isPraised = product.Label == ProductLabel::Hot || product.Label == ProductLabel::Bonus;
        // Sales need no label, since the price shows them.
        _label.SetActive(isPraised);
        if (isPraised) _label.Set(LocalizationManager::Get(Lower(Format("shop_label_{0}", product.Label))));
    }

    Text _label;
    BIND(_label)
};
REGISTER_COMPONENT(ShopBaseSlotUI)

}  // namespace Orvanta
