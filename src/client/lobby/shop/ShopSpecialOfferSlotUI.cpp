/*
 * Fills a special offer's slot: the base class draws the product itself, then each reward ID is
 * looked up and shown in a sub-slot.
 */
#include "lobby/shop/ShopSpecialOfferSlotUI.h"

#include "data/rewards/ContentDetailData.h"
#include "data/rewards/RewardData.h"

namespace Orvanta {

REGISTER_COMPONENT(ShopSpecialOfferSubSlotUI)
REGISTER_COMPONENT(ShopSpecialOfferSlotUI)

void ShopSpecialOfferSubSlotUI::Refresh(const std::string& rewardId) const {
    const RewardData& reward = DataManager::RewardData[rewardId];
    _reward->ShowContent(reward.ContentId, reward.Amount);
    _itemNameText.Set(DataManager::ContentData[reward.ContentId].ContentName());
}

void ShopSpecialOfferSlotUI::Refresh(const ProductData& product) {
    ShopSubSlotUI::Refresh(product);
    // No sub-slots are created here. With four of them and two rewards, the last two are hidden.
    for (size_t i = 0; i < _subSlots.size(); ++i) {
        _subSlots[i]->Self().SetActive(i < product.RewardIds.size());
        if (i < product.RewardIds.size()) _subSlots[i]->Refresh(product.RewardIds[i]);
    }
}

}  // namespace Orvanta
