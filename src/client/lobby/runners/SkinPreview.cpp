#include "lobby/runners/SkinPreview.h"

#include "account/UserDataManager.h"
#include "core/Text.h"
#include "data/heroes/HeroData.h"
#include "data/rewards/ContentDetailData.h"
#include "interfaces/PopupOnError.h"
#include "lobby/runners/RunnerChoice.h"
#include "lobby/runners/RunnerOffer.h"
#include "lobby/runners/RunnerUIEvent.h"
#include "lobby/runners/SkinPreviewPopupUI.h"
#include "lobby/shop/PurchaseManager.h"
#include "lobby/shop/ShopUI.h"
#include "online/GroupSessionManager.h"
#include "presentation/AtlasManager.h"
#include "presentation/UIManager.h"
#include "presentation/popups/CommonDialogUI.h"

namespace Orvanta {

REGISTER_COMPONENT(SkinPreview)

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

    const HeroData& hero = DataManager::Heroes[skin.HeroId];
    const bool isForRunner = skin.ID == hero.DefaultSkin;
    _textHeroName.Set(isForRunner ? hero.Nickname() : hero.FullName());
    _textSkinName.Set(isForRunner ? hero.FullName() : LocalizationManager::Get(skin.NameKey));
    _textSkinTier.Set(skin.SkinTierName());
    const ContentDetailData* content = DataManager::ContentData.Find(skin.ID);
    _textDesc.Set(isForRunner ? hero.Desc() : content ? content->ContentDescription() : "");
    Self().SetSetting("rarity", double(skin.RarityType));
    _runnerImage.Set(AtlasManager::GetSprite(skin.RunnerBgPath));
    _previewRotator->ApplyModel(skin.LobbyAssetPath);
    _toggleSkinImage.SetOnSilently(false);
    ShowSkinImage(false);
    ShowPrice();
}

void SkinPreview::Clear() {
    _previewRotator->ApplyModel("");
    _afterPurchase = {};
}

// Shows the price, and the missing amount if the player can't pay it.
void SkinPreview::ShowPrice() {
    const CharacterSkinData* skin = DataManager::GetSkin(_skinId);
    if (!skin) return;
    const ProductData* product = Product();
    const bool isOwned = RunnerChoice::HasSkin(*skin);
    const double missingAmount = product && !isOwned ? PurchaseManager::MissingAmount(*product) : 0;
    const UserData& player = UserDataManager::Instance().UserData;
    const bool isWorn = isOwned && player.GetHeroEquippedSkin(skin->HeroId) == _skinId;
    _owned.SetActive(isWorn);
    _btnWear.SetActive(isOwned && !isWorn);
    _btnBuy.SetActive(!isOwned);
    const bool isForRunner = _skinId == DataManager::Heroes[skin->HeroId].DefaultSkin;
    _textComesAt.Set(isForRunner ? RunnerOffer(skin->HeroId).UnlockLevelText() : "");
    _currencyIcon.SetActive(product);
    _currencyIcon.Set(product ? AtlasManager::GetSprite(GetIconPath(product->CurrencyType)) : "");
    _priceText.Set(
        product ? Format("{0:N0}", product->Price) : LocalizationManager::Get("ui_purchase_lootbox_only"));
    _inpurchasableLayer.SetActive(missingAmount > 0);
    const std::string sum = product ? ShopUI::MoneyText(product->CurrencyType, missingAmount) : "";
    _textLacking.Set(Format(LocalizationManager::Get("skin_preview_lacking"), sum));
}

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

void SkinPreview::OnClickSlot() {
    if (const ProductData* product = Product()) return OnClickBuyRunnerSkin(*product);
    const std::string& failureKey = DataManager::SkinData[_skinId].PurchaseFailKey;
    ShopUI::AskToVisit(failureKey.empty()
                           ? LocalizationManager::Get(LocalizationKey::SKIN_PREVIEW_COMING_SOON)
                           : LocalizationManager::Get(failureKey),
        [] { ShopUI::Open(ShopTabType::LootBox); });
}

void SkinPreview::OnClickBuyRunnerSkin(const ProductData& product) {
    const CharacterSkinData& skin = DataManager::SkinData[_skinId];
    if (product.BuyLimitCount == 0)
        return Screens->Announce(LocalizationManager::Get("shopui_buy_limit_count_exceeded"));
    if (GroupSessionManager::IsEnteredGroup())
        return Screens->Announce(LocalizationManager::Get(LocalizationKey::ERROR_MSG_BLOCK_SHOP_GAME_READY));
    const bool isRunnerOwned = UserDataManager::Instance().UserData.OwnsHero(skin.HeroId);
    if (!isRunnerOwned && skin.ID != DataManager::Heroes[skin.HeroId].DefaultSkin) return OpenRunnerFirst();
    const auto onBought = [afterPurchase = _afterPurchase, id = skin.ID] {
        // This is also called after a failed purchase, when the preview stays open so that the player can try
        // again.
        if (afterPurchase && RunnerChoice::HasSkin(DataManager::SkinData[id])) afterPurchase();
    };
    if (_asksFirst) return ShopUI::OnClickSlot(product, onBought);
    if (!PurchaseManager::IsPurchaseAvailable(product)) return ShopUI::OpenChargePopup(product);
    PurchaseManager::PurchaseProduct(product.ProductId, onBought);
}

// A skin can only be bought for a runner that the player owns, so offer the runner first.
void SkinPreview::OpenRunnerFirst() const {
    const HeroData& hero = DataManager::Heroes[DataManager::SkinData[_skinId].HeroId];
    const auto onBought = [heroId = hero.ID, skinId = hero.DefaultSkin] {
        RunnerUIEvent::Trigger(RunnerUIEvent::E::RefreshRunnerSlot, heroId, skinId);
        UIManager::Instance().CloseUI<SkinPreviewPopupUI>();
    };
    CommonDialogUI::Open(Format(LocalizationManager::Get("ask_buying_runner"), hero.FullName()),
        [skinId = hero.DefaultSkin, onBought] { SkinPreviewPopupUI::Open(skinId, onBought); });
}

}  // namespace Orvanta
