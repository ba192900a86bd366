#include "lobby/shop/ShopSlotUI.h"

namespace Orvanta {

REGISTER_COMPONENT(ShopSlotUI)

// Shows the products of this section of the shop, each in its own sub-slot.
void ShopSlotUI::Refresh(const std::vector<ProductData>& products) {
    Self().SetActive(!products.empty());
    while (_subSlots.size() < products.size()) {
        View& subSlot = View::Create(_subSlotClass, &_subSlotArea.Object());
        _subSlots.emplace_back(&dynamic_cast<ShopSubSlotUI&>(subSlot));
    }
    for (size_t i = 0; i < _subSlots.size(); ++i) {
        const bool hasProduct = i < products.size();
        _subSlots[i]->Self().SetActive(hasProduct);
        if (hasProduct) _subSlots[i]->Refresh(products[i]);
    }
}

void ShopSlotUI::Focus() const {
    if (!_subSlots.empty()) _subSlots.front()->Focus();
}

}  // namespace Orvanta
