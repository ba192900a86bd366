#pragma once

#include "lobby/shop/ShopSubSlotUI.h"

namespace Orvanta {

// A section of the shop, with a sub-slot for each product. The QML file sets the class of the sub-slots.
class ShopSlotUI final : public View {
public:
    void Refresh(const std::vector<ProductData>& products);
    void Focus() const;  // focuses the section's first product

private:
    std::string _subSlotClass = "ShopSubSlotUI";
    TEMPLATE_FIELDS(_subSlotClass)
    std::vector<Ref<ShopSubSlotUI>> _subSlots;

    Widget _subSlotArea;
    BIND(_subSlotArea)
};

}  // namespace Orvanta
