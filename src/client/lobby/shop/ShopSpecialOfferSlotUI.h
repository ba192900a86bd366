#pragma once

#include "lobby/rewards/ContentSlotUI.h"
#include "lobby/shop/ShopSubSlotUI.h"

namespace Orvanta {

// One thing that an offer brings.
class ShopSpecialOfferSubSlotUI final : public View {
public:
    void Refresh(const std::string& rewardId) const;

private:
    Ref<ContentSlotUI> _reward;
    Text _itemNameText;
    BIND(_reward, _itemNameText)
};

// An offer of several things at once, and all of them are seen.
class ShopSpecialOfferSlotUI final : public ShopSubSlotUI {
public:
    void Refresh(const ProductData& product) override;

private:
    std::vector<Ref<ShopSpecialOfferSubSlotUI>> _subSlots;
    BIND(_subSlots)
};

}  // namespace Orvanta
