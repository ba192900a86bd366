#include "lobby/runners/SkinPreview.h"

#include "account/UserDataManager.h"
#include "core/Text.h"
#include "data/heroes/HeroData.h"
#include "data/rewards/ContentDetailData.h"
#include "interfaces/PopupOnError.h"
#include "lobby/runners/RunnerChoice.h"
#include "lobby/runners/RunnerProgress.h"
#include "lobby/runners/RunnerUIEvent.h"
#include "lobby/runners/SkinPreviewPopupUI.h"
#include "lobby/shop/PurchaseManager.h"
#include "lobby/shop/ShopOffers.h"
#include "lobby/shop/ShopUI.h"
#include "presentation/AtlasManager.h"
#include "presentation/RunnerPicture.h"
#include "presentation/UIManager.h"
#include "presentation/popups/CommonDialogUI.h"

namespace Orvanta {

REGISTER_COMPONENT(SkinPreview)

// Returns whether the player gets the runner by buying this skin. This is true for the runner's default skin.
static bool UnlocksRunner(const CharacterSkinData& skin) {
    return skin.ID == DataManager::Heroes[skin.HeroId].DefaultSkin;
}

void SkinPreview::OnCreated() {
    _btnBuy.Clicked().Add(*this, &SkinPreview::OnClickSlot);
    _btnWear.Clicked().Add(
        [this] { Utils::PopupOnErrorAsync(Wear(), LocalizationManager::Get("runner_skin_failed")); });
    _toggleSkinImage.Changed().Add(*this, &SkinPreview::ShowSkinImage);
}

void SkinPreview::Show(
    const CharacterSkinData& skin, std::function<void()> afterPurchase, const ProductData* product) {
    _skinId = skin.ID;
    _productId = product ? product->ProductId : skin.ProductID;
    _afterPurchase = std::move(afterPurchase);

    ShowDescription(skin);
    Self().SetSetting("rarity", double(skin.RarityType));
    _runnerImage.Set(RunnerPicturePath(&skin));
    _previewRotator->ApplyModel(skin.LobbyAssetPath);
    _toggleSkinImage.SetOnSilently(false);
    ShowSkinImage(false);
    ShowButtons();
}

// Describes the skin. Players get a runner by buying the runner's default skin, so for this skin, describes
// the runner instead.
void SkinPreview::ShowDescription(const CharacterSkinData& skin) const {
    const HeroData& hero = DataManager::Heroes[skin.HeroId];
    _textSkinTier.Set(skin.SkinTierName());
    if (UnlocksRunner(skin)) {
        _textTitle.Set(hero.FullName());
        _textHeroName.Set(hero.Nickname());  // the title already has the name
        _textDesc.Set(hero.Desc());
        return;
    }
    const ContentDetailData* content = DataManager::ContentData.Find(skin.ID);
    _textHeroName.Set(hero.FullName());
    _textTitle.Set(LocalizationManager::Get(skin.NameKey));
    _textDesc.Set(content ? content->ContentDescription() : "");
}

void SkinPreview::Clear() {
    _previewRotator->ApplyModel("");
    _afterPurchase = {};
}

// Shows the button that buys the skin. If the player has the skin, shows the button that puts it on instead,
// or a label if the runner already wears it.
void SkinPreview::ShowButtons() {
    const CharacterSkinData* skin = DataManager::GetSkin(_skinId);
    if (!skin) return;
    const UserData& player = UserDataManager::Instance().UserData;
    const bool isOwned = RunnerChoice::HasSkin(*skin);
    const bool isWorn = isOwned && player.GetHeroEquippedSkin(skin->HeroId) == _skinId;
    _wornLabel.SetActive(isWorn);
    _btnWear.SetActive(isOwned && !isWorn);
    _btnBuy.SetActive(!isOwned);
    _textUnlockLevel.Set(UnlocksRunner(*skin) ? RunnerProgress(skin->HeroId).UnlockLevelText() : "");
    if (isOwned)
        HideMissingAmount();
    else
        ShowPriceAndMissingAmount();
}

// Shows the price, and the missing amount if the player can't pay it.
void SkinPreview::ShowPriceAndMissingAmount() {
    const ProductData* product = Product();
    _currencyIcon.SetActive(product);
    if (!product) {
        _priceText.Set(LocalizationManager::Get("ui_purchase_lootbox_only"));
        HideMissingAmount();
        return;
    }
    _currencyIcon.Set(AtlasManager::GetSprite(GetIconPath(product->CurrencyType)));
    _priceText.Set(Format("{0:N0}", product->Price));
    const double missingAmount = PurchaseManager::MissingAmount(*product);
    _inpurchasableLayer.SetActive(missingAmount > 0);
    const std::string missingMoney = ShopUI::MoneyText(product->CurrencyType, missingAmount);
    _textLacking.Set(Format(LocalizationManager::Get("skin_preview_lacking"), missingMoney));
}

// Switches between a picture of the runner and the 3D model.
void SkinPreview::ShowSkinImage(bool show) {
    _runnerImage.SetActive(show);
    _previewRotator->Self().SetActive(!show);
}

Task<> SkinPreview::Wear() {
    const int heroId = DataManager::SkinData[_skinId].HeroId, skinId = _skinId;
    const Ref<SkinPreviewRotator> runner = _previewRotator;
    const Task<> choice = RunnerChoice::WearSkin(heroId, skinId);
    co_await choice;
    if (runner) runner->Self().Play("Cheer");
    RunnerUIEvent::Trigger(RunnerUIEvent::E::SelectSkin, heroId, skinId);
}

// Buys the skin. If there is no product for the skin, asks whether to look for it in the loot boxes instead.
void SkinPreview::OnClickSlot() {
    if (const ProductData* product = Product()) return OnClickBuyRunnerSkin(*product);
    const std::string& failureKey = DataManager::SkinData[_skinId].PurchaseFailKey;
    const std::string message = failureKey.empty()
                                    ? LocalizationManager::Get(LocalizationKey::SKIN_PREVIEW_COMING_SOON)
                                    : LocalizationManager::Get(failureKey);
    ShopUI::AskToVisit(message, [] { ShopUI::Open(ShopTabType::LootBox); });
}

void SkinPreview::OnClickBuyRunnerSkin(const ProductData& product) {
    const CharacterSkinData& skin = DataManager::SkinData[_skinId];
    if (ShopOffers::IsSoldOut(product))
        return Screens->Announce(LocalizationManager::Get("shopui_buy_limit_count_exceeded"));
    if (ShopUI::AnnounceIfClosed()) return;
    const bool isRunnerOwned = UserDataManager::Instance().UserData.OwnsHero(skin.HeroId);
    if (!isRunnerOwned && !UnlocksRunner(skin)) return OfferRunnerFirst();
    Purchase(product);
}

void SkinPreview::Purchase(const ProductData& product) const {
    // Called after successful and after failed purchases. After a failure, the preview stays open, so that
    // the player can try again.
    const auto onDone = [afterPurchase = _afterPurchase, skinId = _skinId] {
        const bool hasSucceeded = RunnerChoice::HasSkin(DataManager::SkinData[skinId]);
        if (hasSucceeded && afterPurchase) afterPurchase();
    };
    // ShopUI::OnClickSlot asks the player to confirm before it buys the product.
    if (_asksBeforePurchase) return ShopUI::OnClickSlot(product, onDone);
    const bool canPay = PurchaseManager::IsPurchaseAvailable(product);
    if (!canPay) return ShopUI::OpenChargePopup(product);
    PurchaseManager::PurchaseProduct(product.ProductId, onDone);
}

// A skin can only be bought for a runner that the player owns, so offer the runner first.
void SkinPreview::OfferRunnerFirst() const {
    const HeroData& hero = DataManager::Heroes[DataManager::SkinData[_skinId].HeroId];
    const auto onBought = [heroId = hero.ID, skinId = hero.DefaultSkin] {
        RunnerUIEvent::Trigger(RunnerUIEvent::E::RefreshRunnerSlot, heroId, skinId);
        UIManager::Instance().CloseUI<SkinPreviewPopupUI>();
    };
    CommonDialogUI::Open(Format(LocalizationManager::Get("ask_buying_runner"), hero.FullName()),
        [skinId = hero.DefaultSkin, onBought] { SkinPreviewPopupUI::Open(skinId, onBought); });
}

}  // namespace Orvanta
