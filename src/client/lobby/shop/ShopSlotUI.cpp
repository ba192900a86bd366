#include "lobby/shop/ShopSlotUI.h"

namespace Orvanta {

REGISTER_COMPONENT(ShopSlotUI)

void ShopSlotUI::Refresh(const std::vector<ProductData>& products) {
    Self().SetActive(!products.empty());
    while (_subSlots.size() < products.size())
        _subSlots.emplace_back(&dynamic_cast<ShopSubSlotUI&>(View::Create(_tile, &_tiles.Object())));
    for (size_t i = 0; i < _subSlots.size(); ++i) {
        _subSlots[i]->Self().SetActive(i < products.size());
        if (i < products.size()) _subSlots[i]->Refresh(products[i]);
    }
}

void ShopSlotUI::Focus() const {
    if (!_subSlots.empty()) _subSlots.front()->Focus();
}

}  // namespace Orvanta
