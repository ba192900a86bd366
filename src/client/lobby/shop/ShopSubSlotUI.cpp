/*
 * Shows one product of the shop and starts its purchase or preview on a click. Refresh stores a
 * copy of the product, and the price, the countdown and the click handler all read that copy.
 * OnUpdate keeps the countdown running and hides the slot when the offer isn't valid now.
 * ShopOffers decides what is sold out, free or locked, and this code turns the answers into layers
 * and texts.
 */
#include "lobby/shop/ShopSubSlotUI.h"

#include "account/UserState.h"
#include "core/Text.h"
#include "data/heroes/CharacterSkinData.h"
#include "data/heroes/HeroData.h"
#include "data/items/ItemData.h"
#include "data/localization/LocalizationManager.h"
#include "data/localization/TimeUtils.h"
#include "data/rewards/LootBoxTierData.h"
#include "lobby/runners/SkinPreviewPopupUI.h"
#include "lobby/shop/ShopOffers.h"
#include "lobby/shop/ShopUI.h"
#include "lobby/shop/TodayOffers.h"
#include "presentation/AtlasManager.h"
#include "presentation/UIManager.h"

namespace Orvanta {

REGISTER_COMPONENT(ShopSubSlotUI)

// Returns the rarity that sets the background's colour. 0 for contents without a rarity.
static int RarityOf(const ProductData& product) {
    const ContentDetailData* content = ShopOffers::ContentOf(product);
    if (!content) return 0;
    // The content's ID is only meaningful in the table for its type, so the switch below picks the
    // table. A missing row gives 0.
    const auto rarityIn = [content](const auto& table) {
        const auto* row = table.Find(content->ID);
        return row ? int(row->RarityType) : 0;
    };
    switch (content->ContentType) {
        case ContentType::RunnerCard:
            return rarityIn(DataManager::Heroes);
        case ContentType::RunnerSkin:
            return rarityIn(DataManager::SkinData);
        case ContentType::PowerUp:
            return rarityIn(DataManager::Items);
        case ContentType::LootBox: {
            // A box of tier 2 gets rarity 3, so even the lowest tier differs from the 0 of a
            // missing row.
            const LootBoxTierData* box = DataManager::LootBoxTierData.Find(content->ID);
            return box ? int(box->Tier) + 1 : 0;  // tiers begin with 0, rarities with 1
        }
        default:
            return 0;
    }
}

void ShopSubSlotUI::OnCreated() {
    _slotButton.Clicked().Add(*this, &ShopSubSlotUI::OnClickSlot);
}

void ShopSubSlotUI::Refresh(const ProductData& product) {
    // Must come before ShowPrice and ShowTimeLeft, which read the stored product and not the
    // parameter.
    _product = product;
    const bool isSoldOut = ShopOffers::IsSoldOut(product);
    Self().SetSetting("rarity", RarityOf(product));
    Self().SetSetting("tall", product.DisplayType == ProductDisplayType::Runner);
    _icon.Set(AtlasManager::GetSprite(product.IconPath));
    _amountText.Set(ShopOffers::AmountOf(product));
    _nameText.Set(LocalizationManager::Get(product.NameKey));
    ShowPrice();
    // A count of 3 is shown and a count of 1 isn't. At 0, the sold-out layer appears instead.
    const bool showsLimit = product.BuyLimitCount > 1;
    _limitText.Set(
        showsLimit ? Format(LocalizationManager::Get("shopui_buy_limit_count"), product.BuyLimitCount) : "");
    // Sold out takes precedence over locked, so the two layers are never both switched on here.
    _lockedLayer.SetActive(ShopOffers::NeedsPaidPass(product) && !isSoldOut);
    _soldOutLayer.SetActive(isSoldOut);
    _freeLayer.SetActive(ShopOffers::IsFree(product));
    const bool expires = ShopOffers::EndOf(product) != Never;
    // Must be set before ShowTimeLeft, which does nothing while this label is inactive.
    _expirationLabel.SetActive(expires);
    ShowTimeLeft();
}

// Returns the price, or what replaces it: the pass that the product requires, or "free".
static std::string PriceOrCondition(const ProductData& product) {
    // The pass is checked first, because such a product with a price of 0 would otherwise be shown
    // as free.
    if (ShopOffers::NeedsPaidPass(product))
        return LocalizationManager::Get(LocalizationKey::BATTLE_PASS_UI_REQUIRE_VIP_TIER);
    if (product.Price <= 0) return LocalizationManager::Get("shop_free");
    return ShopUI::GetPriceText(product);
}

void ShopSubSlotUI::ShowPrice() const {
    _currencyImage.Set(ShopUI::GetCurrencySprite(_product.CurrencyType));
    _currencyImage.SetActive(_product.Price > 0);
    _priceText.Set(PriceOrCondition(_product));
    const bool isDiscounted = _product.SalesPercent > 0;
    _saleLabel.SetActive(isDiscounted);
    _salePerText.Set(Format("-{0}%", _product.SalesPercent));
    _originalPriceText.Set(isDiscounted ? Format("{0:N0}", _product.OriginalPrice) : "");
}

void ShopSubSlotUI::OnUpdate() {
    // The slot stays hidden until something activates it again, as ShopSlotUI::Refresh does.
    if (!ShopOffers::IsValidProductTime(_product)) return Self().SetActive(false);
    ShowTimeLeft();
}

void ShopSubSlotUI::ShowTimeLeft() const {
    if (!_expirationLabel.ActiveSelf()) return;
    // If a sold-out product is restocked in 2 hours and its offer ends in 10, this counts down the
    // 2 hours.
    const double secondsLeft = Time().SecondsUntil(ShopOffers::EndOf(_product));
    _expirationText.Set(TimeUtils::CountdownText(secondsLeft));
}

// Opens a preview for runners and skins. Buys other products without a preview.
void ShopSubSlotUI::OnClickSlot() {
    const auto openPreview = [this](int skinId) {
        const auto afterPurchase = [] { UIManager::Instance().CloseUI<SkinPreviewPopupUI>(); };
        SkinPreviewPopupUI::Open(skinId, afterPurchase, &_product);
    };
    // Only the product's first content decides what a click does. If the tables don't have it, the
    // click does nothing.
    const ContentDetailData* content = ShopOffers::ContentOf(_product);
    if (!content) return;
    switch (content->ContentType) {
        case ContentType::RunnerCard:
            // A runner card's ID is that of the runner, but the preview needs a skin, so the
            // runner's default skin stands for it.
            return openPreview(DataManager::Heroes[content->ID].DefaultSkin);
        case ContentType::RunnerSkin:
            return openPreview(content->ID);
        default:
            return TodayOffers::ClaimOrBuy(_product);  // also sells products that aren't offers of the day
    }
}

}  // namespace Orvanta
