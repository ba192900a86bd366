#pragma once

#include "lobby/shop/ShopSubSlotUI.h"

namespace Orvanta {

// A section of the shop, with a tile for each product. The QML file sets the type of the tiles.
class ShopSlotUI final : public View {
public:
    void Refresh(const std::vector<ProductData>& products);
    void Focus() const;  // focuses the section's first product

private:
    std::string _tile = "ShopSubSlotUI";
    TEMPLATE_FIELDS(_tile)
    std::vector<Ref<ShopSubSlotUI>> _subSlots;

    Widget _tiles;
    BIND(_tiles)
};

}  // namespace Orvanta
