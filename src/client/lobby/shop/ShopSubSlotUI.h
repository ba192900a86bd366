#pragma once

#include "data/shop/ProductData.h"
#include "screens/Screen.h"

namespace Orvanta {

// A product with its price, the end of the offer, and how often the player can still buy it. A click buys the
// product, or opens a preview if it is a runner or a skin.
class ShopSubSlotUI : public View {
public:
    virtual void Refresh(const ProductData& product);
    void Focus() const { _slotButton.Focus(); }

private:
    void OnCreated() override;
    void OnUpdate() override;
    void OnClickSlot();
    void ShowPrice() const;
    void ShowTimeLeft() const;

    ProductData _product;

    Button _slotButton;
    Image _icon, _currencyImage;
    Text _amountText, _nameText, _priceText, _salePerText, _originalPriceText, _limitText, _expirationText;
    Widget _saleLabel, _expirationLabel, _soldOutLayer, _freeLayer, _lockedLayer;
    BIND(_slotButton, _icon, _currencyImage, _amountText, _nameText, _priceText, _salePerText,
        _originalPriceText, _limitText, _expirationText, _saleLabel, _expirationLabel, _soldOutLayer,
        _freeLayer, _lockedLayer)
};

}  // namespace Orvanta
