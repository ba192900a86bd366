#pragma once

#include "account/FrontendServiceClient.h"
#include "events/EventBus.h"
#include "lobby/shop/CurrencyShop.h"
#include "lobby/shop/ShopSlotUI.h"

namespace Orvanta {

// Lists products of the catalogue by kind, even if the backend's layout of the shop leaves them out. Players
// use the ShopUI; this screen is for developers who maintain the catalogue.
class ShopUIOld final : public CurrencyShop, Listener<CatalogEvent> {
public:
    enum class ShopTabType { Recommended, LootBox, Skins, Gem, Gold };
    void OpenTab(ShopTabType tab);
    void ShowCurrency(CurrencyType currency) override;

private:
    void OnCreated() override;
    void OnEnabled() override { StartListening(); }
    void OnDisabled() override { StopListening(); }
    Task<> OnOpen() override;
    void OnEvent(const CatalogEvent& /*offers*/) override { Refresh(); }
    void Refresh() override;

    static bool IsListedIn(ShopTabType tab, const ProductData& product);

    ShopTabType _tab = ShopTabType::LootBox;

    Button _btnBack, _btnProbLink;
    std::map<ShopTabType, Toggle> _leftTabToggles;
    ScrollView _scroll;
    Ref<ShopSlotUI> _products;
    BIND(_btnBack, _btnProbLink, _leftTabToggles, _scroll, _products)
};

}  // namespace Orvanta
