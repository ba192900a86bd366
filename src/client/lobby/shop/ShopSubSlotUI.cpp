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
    const auto rarityIn = [content](const auto& table) {
        const auto* row = table.Find(content->ID);
        return row ? int(row->RarityType) : 0;
    };
    const auto tier = [content] {
        const LootBoxTierData* row = DataManager::LootBoxTierData.Find(content->ID);
        return row ? int(row->Tier) + 1 : 0;
    };
    switch (content ? content->ContentType : ContentType::Gold) {
        case ContentType::RunnerCard:
            return rarityIn(DataManager::Heroes);
        case ContentType::RunnerSkin:
            return rarityIn(DataManager::SkinData);
        case ContentType::PowerUp:
            return rarityIn(DataManager::Items);
        case ContentType::LootBox:
            return tier();
        default:
            return 0;
    }
}

void ShopSubSlotUI::OnCreated() {
    _slotButton.Clicked().Add(*this, &ShopSubSlotUI::OnClickSlot);
}

void ShopSubSlotUI::Refresh(const ProductData& product) {
    _product = product;
    const bool isFree = product.Price <= 0, isSoldOut = product.BuyLimitCount == 0;
    const bool isLocked = ShopOffers::NeedsPass(product);
    Self().SetSetting("rarity", RarityOf(product));
    Self().SetSetting("tall", product.DisplayType == ProductDisplayType::Runner);
    _icon.Set(AtlasManager::GetSprite(product.IconPath));
    _amountText.Set(ShopOffers::AmountOf(product));
    _nameText.Set(LocalizationManager::Get(product.NameKey));
    _currencyImage.Set(ShopUI::GetCurrencySprite(product.CurrencyType));
    _currencyImage.SetActive(!isFree);
    _priceText.Set(isLocked ? LocalizationManager::Get(LocalizationKey::BATTLE_PASS_UI_REQUIRE_VIP_TIER)
                   : isFree ? LocalizationManager::Get("shop_free")
                            : ShopUI::GetPriceText(product));
    _lockedLayer.SetActive(isLocked && !isSoldOut);
    _saleLabel.SetActive(product.SalesPercent > 0);
    _salePerText.Set(Format("-{0}%", product.SalesPercent));
    _originalPriceText.Set(product.SalesPercent > 0 ? Format("{0:N0}", product.OriginalPrice) : "");
    _limitText.Set(product.BuyLimitCount > 1
                       ? Format(LocalizationManager::Get("shopui_buy_limit_count"), product.BuyLimitCount)
                       : "");
    _soldOutLayer.SetActive(isSoldOut);
    _freeLayer.SetActive(ShopOffers::IsFree(product));
    _expirationLabel.SetActive(ShopOffers::EndOf(product) < Never);
    ShowTimeLeft();
}

void ShopSubSlotUI::OnUpdate() {
    if (!ShopOffers::IsValidProductTime(_product)) return Self().SetActive(false);
    ShowTimeLeft();
}

// Rounds the time up to whole minutes.
void ShopSubSlotUI::ShowTimeLeft() const {
    constexpr double minute = 60;
    if (!_expirationLabel.ActiveSelf()) return;
    const double left = ShopOffers::EndOf(_product).SecondsSince(Time().UtcNow());
    _expirationText.Set(TimeUtils::TimeToStringDHMHideZero(left > 0 ? left + minute : 0));
}

// Opens a preview for runners and skins. Other products can be bought without one.
void ShopSubSlotUI::OnClickSlot() {
    const auto preview = [this](int skinId) {
        SkinPreviewPopupUI::Open(
            skinId, [] { UIManager::Instance().CloseUI<SkinPreviewPopupUI>(); }, &_product);
    };
    const ContentDetailData* content = ShopOffers::ContentOf(_product);
    if (!content) return;
    switch (content->ContentType) {
        case ContentType::RunnerCard:
            return preview(DataManager::Heroes[content->ID].DefaultSkin);
        case ContentType::RunnerSkin:
            return preview(content->ID);
        default:
            return TodayOffers::OnClickSlot(_product);
    }
}

}  // namespace Orvanta
