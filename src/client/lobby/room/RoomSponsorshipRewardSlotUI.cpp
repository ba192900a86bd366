#include "lobby/room/RoomSponsorshipRewardSlotUI.h"

#include "core/Text.h"
#include "data/rewards/RewardData.h"

namespace Orvanta {

REGISTER_COMPONENT(RoomSponsorshipRewardSlotUI)

void RoomSponsorshipRewardSlotUI::Show(const SponsorshipRewardData& reward, float performance) const {
    _textUnlockValue.Set(Format("{0}", reward.TargetPerformance));
    const bool isLocked = performance < float(reward.TargetPerformance);
    _panelDeactive.SetActive(isLocked);
    for (size_t i = 0; i < _subRewardSlots.size(); ++i) {
        const bool isSlotUsed = i < reward.RewardIds.size();
        _subRewardSlots[i]->Self().SetActive(isSlotUsed);
        if (!isSlotUsed) continue;
        const std::string rewardId = std::to_string(reward.RewardIds[i]);  // the ids of RewardData are texts
        const RewardData& subReward = DataManager::RewardData[rewardId];
        _subRewardSlots[i]->ShowContent(subReward.ContentId, subReward.Amount);
    }
}

}  // namespace Orvanta
