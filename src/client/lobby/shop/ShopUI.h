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

// What the account can have for what it has won. The backend says what there is, what it costs and in which order it stands.
//
//     ShopUI::Open(ShopTabType::BoxTicket);  // from wherever something is missing
class ShopUI final : public CurrencyShop, Listeners<UserDataSyncEvent, CatalogEvent> {
public:
    static void Open(ShopTabType tab);  // not while the player's party waits
    // For who lacks something. While the shop is closed, it says that instead.
    static void AskToVisit(const std::string& question, std::function<void()> onYes);
    void MoveTab(ShopTabType tab);
    void LeadTo(CurrencyType /*currency*/) override { MoveTab(ShopTabType::Currency); }

    // --- for whoever else shows or sells a product

    // What a touch on it leads to: free things come at once, others after a question, and who has too little is told where there
    // is more. `afterPurchase` runs when a purchase has ended, also if it has failed.
    static void OnClickSlot(const ProductData& product, std::function<void()> afterPurchase = {},
        std::function<void()> afterOpenChargePopup = {}, std::function<void()> cancelPurchase = {});
    static void OpenChargePopup(const ProductData& product);
    static bool SellsGems();  // today's may all have been bought
    static bool IsPurchaseAvailable(const ProductData& product) {
        return PurchaseManager::IsPurchaseAvailable(product);
    }
    static std::string GetPriceText(const ProductData& product);
    static std::string MoneyText(CurrencyType currency, double amount);  // "2,500 gold"
    static std::string GetCurrencySprite(CurrencyType currency);         // empty if it has none
    static void LeadToOdds(const Button& button);  // to what a box can hold, if there is a web site

private:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    Task<> OnOpen() override;
    void Refresh() override;
    ShopTabType FirstTab() const;
    void OnEvent(const UserDataSyncEvent& /*account*/) override { Refresh(); }
    void OnEvent(const CatalogEvent& /*offers*/) override { Refresh(); }

    Routine _keepFresh;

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
