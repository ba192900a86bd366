#include "core/Text.h"
#include "data/localization/LocalizationManager.h"
#include "lobby/shop/ShopSubSlotUI.h"

namespace Orvanta {

// A product with its label, if the catalogue gives it one: "hot" or "bonus".
class ShopBaseSlotUI final : public ShopSubSlotUI {
    void Refresh(const ProductData& product) override {
        ShopSubSlotUI::Refresh(product);
        // Discounts need no label, because the price already shows them.
        const bool hasLabel = product.Label == ProductLabel::Hot || product.Label == ProductLabel::Bonus;
        _label.SetActive(hasLabel);
        if (!hasLabel) return;
        const std::string textKey = Lower(Format("shop_label_{0}", product.Label));
        _label.Set(LocalizationManager::Get(textKey));
    }

    Text _label;
    BIND(_label)
};
REGISTER_COMPONENT(ShopBaseSlotUI)

}  // namespace Orvanta
