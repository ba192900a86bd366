#pragma once

#include <functional>

#include "account/UserData.h"
#include "data/heroes/CharacterSkinData.h"
#include "data/shop/ProductData.h"
#include "events/EventBus.h"
#include "lobby/runners/SkinPreviewRotator.h"
#include "tasks/Task.h"

namespace Orvanta {

// Shows a skin in 3D, with a button that buys it or puts it on. To buy a new runner here, the player buys
// the runner's default skin.
class SkinPreview final : public View, Listener<UserDataSyncEvent> {
public:
    // `product` is what the player buys in order to get the skin. If it is null, the product in the skin's
    // table row is used. `afterPurchase` is called only after a successful purchase.
    void Show(const CharacterSkinData& skin, std::function<void()> afterPurchase = {},
        const ProductData* product = nullptr);
    void Clear();

private:
    void OnCreated() override;
    void OnEnabled() override { StartListening(); }
    void OnDisabled() override { StopListening(); }
    void OnEvent(const UserDataSyncEvent& /*account*/) override { ShowButtons(); }

    void ShowDescription(const CharacterSkinData& skin) const;
    void ShowButtons();
    void ShowPriceAndMissingAmount();
    void HideMissingAmount() const { _inpurchasableLayer.SetActive(false); }
    void ShowSkinImage(bool show);
    Task<> Wear();
    void OnClickSlot();
    void OnClickBuyRunnerSkin(const ProductData& product);
    void Purchase(const ProductData& product) const;
    void OfferRunnerFirst() const;

    const ProductData* Product() const { return DataManager::Products.Find(_productId); }

    bool _asksBeforePurchase = false;
    TEMPLATE_FIELDS(_asksBeforePurchase)

    int _skinId = 0;
    // This is an id and not a pointer, because the catalogue may be replaced while the preview is open.
    std::string _productId;
    std::function<void()> _afterPurchase;

    Button _btnBuy, _btnWear;
    Toggle _toggleSkinImage;
    Text _textHeroName, _textTitle, _textSkinTier, _textDesc, _textUnlockLevel, _priceText, _textLacking;
    Image _currencyIcon, _runnerImage;
    Widget _wornLabel, _inpurchasableLayer;
    Ref<SkinPreviewRotator> _previewRotator;
    BIND(_btnBuy, _btnWear, _toggleSkinImage, _textHeroName, _textTitle, _textSkinTier, _textDesc,
        _textUnlockLevel, _priceText, _textLacking, _currencyIcon, _runnerImage, _wornLabel,
        _inpurchasableLayer, _previewRotator)
};

}  // namespace Orvanta
