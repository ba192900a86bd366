#pragma once

#include "lobby/shop/ShopSlotUI.h"
#include "presentation/IBaseUI.h"

namespace Orvanta {

// All that the catalogue has of a kind, whatever the backend's layout shows of it. Players have the ShopUI; this one is for those
// who fill the catalogue.
class ShopUIOld final : public IBaseUI {
public:
    enum class ShopTabType { Recommended, LootBox, Skins, Gem, Gold };
    void OpenTab(ShopTabType tab);

private:
    void OnCreated() override;
    Task<> OnOpen() override;

    static bool Lists(ShopTabType tab, const ProductData& product);

    Button _btnBack;
    std::map<ShopTabType, Toggle> _leftTabToggles;
    ScrollView _scroll;
    Ref<ShopSlotUI> _products;
    BIND(_btnBack, _leftTabToggles, _scroll, _products)
};

}  // namespace Orvanta
