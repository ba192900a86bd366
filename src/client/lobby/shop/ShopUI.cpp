/*
 * Fills the shop's sections with the products that ShopOffers returns for each tab, and handles
 * product clicks for this screen and others. Refresh runs when the screen is enabled and on
 * account and catalogue events. It settles which sections have products, and MoveTab, FirstTab and
 * ScrollOffsetOf build on that result. A purchase goes through OnClickSlot, which buys at once,
 * asks first, or calls OpenChargePopup, and that popup can lead back to the Currency section. Open
 * checks AnnounceIfClosed before it touches any screen.
 */
#include "lobby/shop/ShopUI.h"

#include "account/OVServiceEndpointFactory.h"
#include "account/UserDataManager.h"
#include "app/Desktop.h"
#include "core/Text.h"
#include "data/heroes/CharacterSkinData.h"
#include "data/localization/LocalizationManager.h"
#include "foundations/Utils.h"
#include "lobby/lockerroom/LockerRoomUI.h"
#include "lobby/shop/ShopOffers.h"
#include "lobby/shop/TodayOffers.h"
#include "online/GroupSessionManager.h"
#include "presentation/AtlasManager.h"
#include "presentation/RunnerPicture.h"
#include "presentation/UIManager.h"
#include "presentation/popups/AnnouncementUI.h"
#include "presentation/popups/CommonDialogUI.h"

namespace Orvanta {

REGISTER_COMPONENT(ShopUI)

void ShopUI::OnCreated() {
    _btnClose.Clicked().Add([] { UIManager::Instance().CloseUI<ShopUI>(); });
    // The handler keeps its own copy of the tab, so a later click doesn't depend on the loop's
    // binding.
    for (const auto& [tab, button] : _tabs) button.Clicked().Add([this, tab = tab] { MoveTab(tab); });
    _btnLockerRoom.Clicked().Add([] { UIManager::Instance().OpenUI<LockerRoomUI>(); });
    LinkToOdds(_btnOdds);
}

void ShopUI::OnEnabled() {
    StartListening();
    // Events sent while the screen was disabled went unheard, so everything is read anew here.
    Refresh();
    // Kept in the field so that OnDisabled can stop the routine.
    _catalogueRefresh = ShopOffers::RefreshCatalogueOnChange();
}

void ShopUI::OnDisabled() {
    StopListening();
    _catalogueRefresh.Stop();
}

// Closes the overlays that would cover the shop, such as the popup that led there.
static void CloseOverlays() {
    UIManager& screens = UIManager::Instance();
    // The top screen is read again after each close. The loop ends at the first screen that isn't
    // an overlay, or when no screen is left.
    for (IBaseUI* top = screens.Top(); top && top->IsOverlay(); top = screens.Top()) screens.CloseUI(*top);
}

bool ShopUI::AnnounceIfClosed() {
    const bool isClosed = GroupSessionManager::IsEnteredGroup();
    if (isClosed)
        AnnouncementUI::Open(LocalizationManager::Get(LocalizationKey::ERROR_MSG_BLOCK_SHOP_GAME_READY));
    return isClosed;
}

void ShopUI::AskToVisit(const std::string& question, std::function<void()> onYes) {
    if (AnnounceIfClosed()) return;
    CommonDialogUI::Open(question, std::move(onYes));
}

void ShopUI::Open(ShopTabType tab) {
    // This check comes before CloseOverlays, so players in a party keep their open popups.
    if (AnnounceIfClosed()) return;
    CloseOverlays();
    if (ShopUI* shop = UIManager::Instance().OpenUI<ShopUI>()) shop->MoveTab(tab);
}

Task<> ShopUI::OnOpen() {
    MoveTab(ShopTabType::LockerRoom);
    // OnOpen isn't a coroutine: the scroll to the start happens at once, and the caller receives
    // the task that claims the rewards.
    return TodayOffers::ClaimMissedRewards();
}

void ShopUI::Refresh() {
    for (const auto& [tab, section] : _slots) {
        const std::vector<ProductData> products = ShopOffers::Of(tab);
        section->Refresh(products);
        // Each key of _slots must also be in _tabs, or at() throws. A tab without products is
        // hidden along with its empty section.
        _tabs.at(tab).SetActive(!products.empty());
    }
    OrderSections();
    const UserData& player = UserDataManager::Instance().UserData;
    const CharacterSkinData* ownSkin =
        DataManager::GetSkin(player.GetHeroEquippedSkin(player.SelectedHeroId));
    _lockerRoomImage.Set(RunnerPicturePath(ownSkin));
    for (const Ref<MoneyUI>& money : _moneyUis) money->Refresh();
    _freeMark.SetActive(ShopOffers::HasFree());
}

// Sorts the sections and their tabs by the backend's layout.
void ShopUI::OrderSections() const {
    // Counts only the tabs that have a slot, so others leave no gap. If the layout is BattlePass,
    // LockerRoom, Currency and LockerRoom has no slot, Currency gets position 1, not 2.
    size_t position = 0;
    for (const ShopTabType tab : ShopOffers::Tabs()) {
        if (!_slots.contains(tab)) continue;
        _slots.at(tab)->Object().SetSiblingIndex(position);
        _tabs.at(tab).Object().SetSiblingIndex(position);
        ++position;
    }
}

// Scrolls to the tab's section. The tab LockerRoom has no section, only a button at the start of the shop.
// For this tab, scrolls to the start and focuses the first section.
void ShopUI::MoveTab(ShopTabType tab) {
    _scroll.Stop();
    // The offset below is computed from positions and sizes in the layout, which a refresh may
    // have changed, so the layout is rebuilt before they are read.
    _scroll.Rebuild();
    const bool scrollsToStart = tab == ShopTabType::LockerRoom;
    const ShopTabType targetTab = scrollsToStart ? FirstTab() : tab;
    // A tab without a slot or with an empty section leaves the position and the highlight as they
    // were. This also covers the None that FirstTab returns for an empty shop, and it keeps at()
    // below from throwing.
    if (!HasProducts(targetTab)) return;
    const ShopSlotUI& targetSection = *_slots.at(targetTab);
    const float offset = scrollsToStart ? 0 : ScrollOffsetOf(targetSection);
    // Scrolling right moves the content left, hence the minus: an offset of 800 puts the content
    // at x = -800.
    _scroll.SetContentPosition({-offset, 0});
    targetSection.Focus();
    // The QML file highlights the tab of the chosen section.
    for (const auto& [sectionTab, section] : _slots)
        section->Self().SetSetting("chosen", sectionTab == targetTab);
    Self().Play("Arrive");
}

float ShopUI::ScrollOffsetOf(const ShopSlotUI& section) const {
    // Needs at least one tab of the layout with products, because at() throws for None.
    const ShopSlotUI& firstSection = *_slots.at(FirstTab());
    // Measured against the first section, so that the margin before that one is kept. With the
    // container at 300, the first section at 20 and this one at 900, the offset is 300 + 900 - 20
    // = 1180.
    const float sectionOffset =
        _sections.Position().x + section.Self().Position().x - firstSection.Self().Position().x;
    // Content 2000 wide in a view 1200 wide can scroll by 800, so an offset of 1180 becomes 800.
    // Content narrower than the view would give a negative limit, which becomes 0.
    const float maxOffset = std::max(_scroll.ContentSize().x - _scroll.Size().x, 0.f);
    return std::min(sectionOffset, maxOffset);
}

bool ShopUI::HasProducts(ShopTabType tab) const {
    const auto section = _slots.find(tab);
    return section != _slots.end() && section->second->Self().ActiveSelf();  // empty sections are inactive
}

ShopTabType ShopUI::FirstTab() const {
    for (const ShopTabType tab : ShopOffers::Tabs())
        if (HasProducts(tab)) return tab;
    return ShopTabType::None;
}

// ------------------------------------------------------------------------------------------- products

std::string ShopUI::GetPriceText(const ProductData& product) {
    return Format("{0:N0}", product.Price);
}

std::string ShopUI::MoneyText(CurrencyType currency, double amount) {
    // The key ends with the currency's name in lower case, such as "shopui_price_gold". The amount
    // is formatted on its own first, without decimals, and then put into the translated text.
    const std::string text = LocalizationManager::Get(Lower(Format("shopui_price_{0}", currency)));
    return Format(text, Format("{0:N0}", amount));
}

std::string ShopUI::GetCurrencySprite(CurrencyType currency) {
    const std::string_view path = GetIconPath(currency);
    return path.empty() ? "" : AtlasManager::GetSprite(path);
}

// Call this once per button, because each call adds another click handler. The handler holds a
// copy of the address.
void ShopUI::LinkToOdds(const Button& button) {
    const std::string& site = OVServiceEndpointFactory::CurrentStageInfo().WebSite;
    button.SetActive(!site.empty());
    button.Clicked().Add([site] { OpenInBrowser(Utils::UrlCombine({site, "loot-box-odds/"})); });
}

static CurrencyShop* TopCurrencyShop() {
    // Overlays are ignored because a dialog may lie above the shop. The cast gives null if the
    // screen below isn't a currency shop.
    return dynamic_cast<CurrencyShop*>(UIManager::Instance().Top(UIManager::IgnoreOverlays));
}

static void OpenCurrencyShop(CurrencyType currency) {
    // With the overlays gone, a currency shop that is already open switches to the currency
    // itself, so ShopUIOld stays in use if the player is there. Only the other branch runs the
    // check for parties, inside Open.
    CloseOverlays();
    if (CurrencyShop* shop = TopCurrencyShop())
        shop->ShowCurrency(currency);
    else
        ShopUI::Open(ShopTabType::Currency);
}

bool ShopUI::SellsGems() {
    // Asks ShopOffers and not the sections on the screen, so the answer doesn't depend on the shop
    // being open.
    return std::ranges::any_of(ShopOffers::Of(ShopTabType::Currency), [](const ProductData& product) {
        return product.DisplayType == ProductDisplayType::Gem && !ShopOffers::IsSoldOut(product);
    });
}

// Asks whether to open the shop that sells the currency.
static void AskToBuyCurrency(CurrencyType currency, LocalizationKey question) {
    // Players in a party can't open the shop, but those who are already there can stay.
    const bool isInShop = TopCurrencyShop();
    if (!isInShop && ShopUI::AnnounceIfClosed()) return;
    CommonDialogUI::Open(LocalizationManager::Get(question), [currency] { OpenCurrencyShop(currency); });
}

void ShopUI::OpenChargePopup(const ProductData& product) {
    const CurrencyType currency = product.CurrencyType;
    switch (currency) {
        case CurrencyType::Gold:
            return AskToBuyCurrency(currency, LocalizationKey::SHOPUI_NOT_ENOUGH_GOLD_PRODUCT);
        case CurrencyType::Gem: {
            // Gems may also be needed in a scene without a shop: after a run, the player can buy lives for
            // gems.
            const bool hasSceneShop = UIManager::Instance().GetUI<ShopUI>();
            // If there is no shop in the scene, or all gem products are sold out, an offer to
            // visit the shop would lead nowhere, so the player only gets a message.
            const bool canBuyGems = hasSceneShop && SellsGems();
            if (!canBuyGems) return AnnouncementUI::Open(LocalizationManager::Get("shopui_not_enough_gems"));
            return AskToBuyCurrency(currency, LocalizationKey::SHOPUI_NOT_ENOUGH_GEM_PRODUCT);
        }
        case CurrencyType::SuperCoin:
            return AskToBuyCurrency(currency, LocalizationKey::SHOPUI_NOT_ENOUGH_SUPERCOIN_PRODUCT);
        case CurrencyType::RunnerMaterial:  // stamps, which can't be bought
            return AnnouncementUI::Open(LocalizationManager::Get("shopui_not_enough_stamps"));
        default:
            return;
    }
}

// Returns the product's name with the amount that the player gets.
static std::string NameWithAmount(const ProductData& product) {
    const std::string name = LocalizationManager::Get(product.NameKey);
    // Only products that are named like their content need the amount. Other names, such as "5 box tickets",
    // already contain it.
    const ContentDetailData* content = ShopOffers::ContentOf(product);
    // Name keys are compared, not translated texts. A product that shares the key of its content
    // and has the amount "500" becomes "Gold 500" if its name is "Gold".
    const bool isNamedLikeContent = content && content->NameKey == product.NameKey;
    const std::string amount = isNamedLikeContent ? ShopOffers::AmountOf(product) : "";
    return amount.empty() ? name : name + " " + amount;
}

// Returns the question whether to buy the product, with its name, price and description.
static std::string PurchaseQuestion(const ProductData& product) {
    const std::string price = ShopUI::MoneyText(product.CurrencyType, product.Price);
    std::string offer = Format("<b>{0}: {1}</b>", NameWithAmount(product), price);
    if (!product.DescKey.empty()) offer += "\n" + LocalizationManager::Get(product.DescKey);
    return Format(LocalizationManager::Get(LocalizationKey::SHOPUI_PURCHASE_PRODUCT), offer);
}

static bool IsTodayOffer(const ProductData& product) {
    using enum ProductDisplayType;
    const ProductDisplayType type = product.DisplayType;
    return type == TodayOfferFree || type == TodayOfferAdFree || type == TodayOfferVIPFree;
}

void ShopUI::OnClickSlot(const ProductData& product, std::function<void()> afterPurchase,
    std::function<void()> afterOpenChargePopup, std::function<void()> cancelPurchase) {
    // Checked before the price, so that a free product that is used up isn't bought again.
    if (ShopOffers::IsSoldOut(product)) {
        const char* const textKey =
            IsTodayOffer(product) ? "shop_todayoffer_already_received" : "shopui_buy_limit_count_exceeded";
        return AnnouncementUI::Open(LocalizationManager::Get(textKey));
    }
    // The dialog may be answered after the caller's product is gone, so the lambda copies the id
    // and doesn't refer to the product.
    const auto buy = [productId = product.ProductId, afterPurchase = std::move(afterPurchase)] {
        PurchaseManager::PurchaseProduct(productId, afterPurchase);
    };
    const bool isFree = product.Price <= 0;
    // Skips both the question and the check whether the player can pay.
    if (isFree) return buy();
    if (IsPurchaseAvailable(product))  // the dialog calls cancelPurchase if the player declines
        return CommonDialogUI::Open(PurchaseQuestion(product), buy, std::move(cancelPurchase));
    // Reached only if the player can't pay. On this path cancelPurchase isn't called, and
    // afterOpenChargePopup runs as soon as OpenChargePopup returns, even for a currency that gets
    // no message.
    OpenChargePopup(product);
    if (afterOpenChargePopup) afterOpenChargePopup();
}

}  // namespace Orvanta
