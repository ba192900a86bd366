#pragma once

#include "data/shop/ProductData.h"
#include "screens/Screen.h"

namespace Orvanta {

// A product with its price: what it is, how many are left, and until when. Who touches it buys it, or sees it first, as runners
// and skins.
class ShopSubSlotUI : public View {
public:
    virtual void Refresh(const ProductData& product);
    void Focus() const { _slotButton.Focus(); }

private:
    void OnCreated() override;
    void OnUpdate() override;
    void OnClickSlot();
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
