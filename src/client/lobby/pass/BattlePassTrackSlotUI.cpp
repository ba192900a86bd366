#include "lobby/pass/BattlePassTrackSlotUI.h"

#include <algorithm>

namespace Orvanta {

// Returns whether to hide the reward for now. While the VIP reward of a step can be claimed, the VVIP reward
// is hidden, so that players claim the VIP reward first. Otherwise, both are shown, so that players see what
// a pass brings before they buy it.
static bool IsHiddenUntilVipIsClaimed(
    const BattlePassRewardData& reward, const std::vector<BattlePassRewardData>& stepRewards) {
    return reward.Tier == BattlePassType::VVIP && std::ranges::any_of(stepRewards, [](const auto& other) {
        return other.Tier == BattlePassType::VIP && other.IsClaimable;
    });
}

REGISTER_COMPONENT(BattlePassTrackSlotUI)
REGISTER_COMPONENT(BattlePassTrackScrollListUI)

void BattlePassTrackSlotUI::ApplyData(const BattlePassTrackSlotData& step) {
    constexpr int highlightInterval = 5;  // each fifth step is highlighted
    _txtStep.Set(step.StepString());
    Self().SetSetting("reached", step.IsReached);
    Self().SetSetting("first", step.Step == 1);
    Self().SetSetting("repeatable", step.IsRepeatableStep);
    Self().SetSetting("highlighted", step.Step % highlightInterval == 0);
    _skipPanel->Self().SetActive(step.CanBeSkipped);
    ShowRewards(step.Rewards);
}

// If the step has only one reward, this reward fills the whole height. Otherwise, each tier (Normal, VIP and
// VVIP) has its own row, but the VVIP reward may be hidden; see IsHiddenUntilVipIsClaimed.
void BattlePassTrackSlotUI::ShowRewards(const std::vector<BattlePassRewardData>& rewards) const {
    const bool isSingle = rewards.size() == 1;
    _singleRewardSlot->Self().SetActive(isSingle);
    for (const auto& [tier, slot] : _rewardSlotMap) slot->Self().SetActive(false);
    if (isSingle) return _singleRewardSlot->ShowReward(rewards.front());
    for (const BattlePassRewardData& reward : rewards) {
        if (IsHiddenUntilVipIsClaimed(reward, rewards)) continue;
        const auto tierAndSlot = _rewardSlotMap.find(reward.Tier);
        if (tierAndSlot == _rewardSlotMap.end()) continue;
        BattlePassRewardSlotUI& slot = *tierAndSlot->second;
        slot.Self().SetActive(true);
        slot.ShowReward(reward);
    }
}

void BattlePassTrackScrollListUI::MoveToCurrentSlot() {
    const std::vector<BattlePassTrackSlotData>& steps = Data();
    if (steps.empty()) return;
    const auto claimableStep = std::ranges::find_if(steps, &BattlePassTrackSlotData::HasClaimable);
    if (claimableStep != steps.end()) return ScrollTo(size_t(claimableStep - steps.begin()));
    const auto nextStep = std::ranges::find_if_not(steps, &BattlePassTrackSlotData::IsReached);
    const auto reachedCount = size_t(nextStep - steps.begin());
    ScrollTo(reachedCount > 0 ? reachedCount - 1 : 0);
}

}  // namespace Orvanta
