/*
 * Shows one reward tier: the performance it needs, whether the room falls short of it, and its
 * rewards. Each reward id is looked up in RewardData, and its content and amount go to a sub-slot.
 */
#include "lobby/room/RoomSponsorshipRewardSlotUI.h"

#include "core/Text.h"
#include "data/rewards/RewardData.h"

namespace Orvanta {

REGISTER_COMPONENT(RoomSponsorshipRewardSlotUI)

void RoomSponsorshipRewardSlotUI::Show(const SponsorshipRewardData& rewards, float performance) const {
    _textUnlockValue.Set(Format("{0}", rewards.TargetPerformance));
    // Reaching the target exactly unlocks the tier, which matches how RoomSponsorshipButton counts
    // tiers.
    const bool isLocked = performance < float(rewards.TargetPerformance);
    _panelDeactive.SetActive(isLocked);  // greys out this slot
    for (size_t i = 0; i < _subRewardSlots.size(); ++i) {
        const bool isSlotUsed = i < rewards.RewardIds.size();
        _subRewardSlots[i]->Self().SetActive(isSlotUsed);
        if (!isSlotUsed) continue;
        const std::string rewardId = std::to_string(rewards.RewardIds[i]);  // the ids of RewardData are texts
        const RewardData& reward = DataManager::RewardData[rewardId];
        _subRewardSlots[i]->ShowContent(reward.ContentId, reward.Amount);
    }
}

}  // namespace Orvanta
