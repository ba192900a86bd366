/*
 * Fills the player's account with sample values, rewrites the product table so that nothing in it
 * has expired, and opens a shop view. Both components share these steps through a template and
 * differ only in the view class. The table is replaced before the view is created, so the view
 * starts with the changed products.
 */
#include "account/UserDataManager.h"
#include "account/UserState.h"
#include "lobby/shop/ShopUI.h"
#include "lobby/shop/ShopUIOld.h"

namespace Orvanta {

// A shop that offers all products at the same time.
template <class Shop>
class FullShop : public Screen {
    void OnStarted() override {
        UserData& player = UserDataManager::Instance().UserData;
        player.AccountLevel = 30;
        player.Gold = 12345;
        player.Gem = 67;
        for (const int hero : {1, 2}) player.Heroes.push_back({.HeroId = hero, .Level = 1});
        // An empty table of the same type, without the const or reference that dereferencing may
        // add.
        std::remove_cvref_t<decltype(*DataManager::Products)> products;
        for (auto [id, product] : *DataManager::Products) {
            // A product with a sale duration ends in 100,000 seconds, nearly 28 hours from now.
            product.EndDateTime = product.SaleDuration.empty() ? Never : Time().UtcNow().AddSeconds(100'000);
            product.Expiration = Never;
            if (product.DisplayType == ProductDisplayType::LootBox)
                product.Label =
                    product.CurrencyType == CurrencyType::Gem ? ProductLabel::Hot : ProductLabel::Bonus;
            products.Add(product);
        }
        DataManager::Products.Replace(products);
        IBaseUI& shop = View::Create<Shop>(&Object());
        shop.OnOpen();
    }
};
class ShopSheet final : public FullShop<ShopUI> {};
class OldShopSheet final : public FullShop<ShopUIOld> {};
REGISTER_COMPONENT(ShopSheet)
REGISTER_COMPONENT(OldShopSheet)

}  // namespace Orvanta
