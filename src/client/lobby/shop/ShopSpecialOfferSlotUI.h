#pragma once

#include "lobby/rewards/ContentSlotUI.h"
#include "lobby/shop/ShopSubSlotUI.h"

namespace Orvanta {

// One of the contents of a special offer.
class ShopSpecialOfferSubSlotUI final : public View {
public:
    void Refresh(const std::string& rewardId) const;

private:
    Ref<ContentSlotUI> _reward;
    Text _itemNameText;
    BIND(_reward, _itemNameText)
};

// An offer with several contents, which are all shown.
class ShopSpecialOfferSlotUI final : public ShopSubSlotUI {
public:
    void Refresh(const ProductData& product) override;

private:
    std::vector<Ref<ShopSpecialOfferSubSlotUI>> _subSlots;
    BIND(_subSlots)
};

}  // namespace Orvanta
