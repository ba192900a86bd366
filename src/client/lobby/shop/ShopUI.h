#pragma once

#include "account/FrontendServiceClient.h"
#include "events/EventBus.h"
#include "lobby/MoneyUI.h"
#include "lobby/shop/CurrencyShop.h"
#include "lobby/shop/PurchaseManager.h"
#include "lobby/shop/ShopSlotUI.h"
#include "lobby/shop/ShopTabType.h"
#include "tasks/Routine.h"

namespace Orvanta {

// The shop, where players buy things with the currencies that they have won. The backend sets the products,
// their prices and their order.
//
//     ShopUI::Open(ShopTabType::BoxTicket);
class ShopUI final : public CurrencyShop, Listeners<UserDataSyncEvent, CatalogEvent> {
public:
    // Opens the shop at a section. Players in a party only get a message that the shop is closed.
    static void Open(ShopTabType tab);
    // Asks a player who lacks something whether to open the shop. If the player agrees, calls `onYes`, which
    // must open it. Players in a party only get a message that the shop is closed.
    static void AskToVisit(const std::string& question, std::function<void()> onYes);
    // The shop is closed for players in a party. Shows them a message that says so, and returns true.
    static bool AnnounceIfClosed();
    void MoveTab(ShopTabType tab);
    void ShowCurrency(CurrencyType /*currency*/) override { MoveTab(ShopTabType::Currency); }

    // --- for other screens that show or sell products

    // Handles a click on a product:
    // - If the product is sold out, a message says so.
    // - Free products are bought at once.
    // - If the player can pay, a dialog asks for confirmation. If the player declines, `cancelPurchase` is
    //   called.
    // - If the player can't pay, OpenChargePopup is called, and then `afterOpenChargePopup`.
    // `afterPurchase` is called when a purchase has ended, even if it has failed.
    static void OnClickSlot(const ProductData& product, std::function<void()> afterPurchase = {},
        std::function<void()> afterOpenChargePopup = {}, std::function<void()> cancelPurchase = {});
    // Says that the player can't pay for the product. If the shop sells the missing currency, offers to open
    // the shop.
    static void OpenChargePopup(const ProductData& product);
    static bool SellsGems();  // returns whether the player can buy gems in the shop
    static bool IsPurchaseAvailable(const ProductData& product) {
        return PurchaseManager::IsPurchaseAvailable(product);
    }
    static std::string GetPriceText(const ProductData& product);
    static std::string MoneyText(CurrencyType currency, double amount);  // "2,500 gold"
    static std::string GetCurrencySprite(CurrencyType currency);         // empty if the currency has no icon
    // Makes the button open the web page with the odds of loot boxes. Hides the button if the game has no web
    // site.
    static void LinkToOdds(const Button& button);

private:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    Task<> OnOpen() override;
    void Refresh() override;
    void OrderSections() const;
    // Returns how far the shop must be scrolled to show the section at the left edge. Sections near the end
    // of the shop can't get that far: for them, returns the largest possible distance.
    float ScrollOffsetOf(const ShopSlotUI& section) const;
    bool HasProducts(ShopTabType tab) const;
    ShopTabType FirstTab() const;  // returns the first section that has products
    void OnEvent(const UserDataSyncEvent& /*account*/) override { Refresh(); }
    void OnEvent(const CatalogEvent& /*offers*/) override { Refresh(); }

    Routine _catalogueRefresh;

    Button _btnClose, _btnOdds, _btnLockerRoom;
    Image _lockerRoomImage;
    ScrollView _scroll;
    Widget _sections;
    std::map<ShopTabType, Ref<ShopSlotUI>> _slots;
    std::map<ShopTabType, Button> _tabs;
    std::vector<Ref<MoneyUI>> _moneyUis;
    Widget _freeMark;
    BIND(_btnClose, _btnOdds, _btnLockerRoom, _lockerRoomImage, _scroll, _sections, _slots, _tabs, _moneyUis,
        _freeMark)
};

}  // namespace Orvanta
