#include "lobby/pass/BattlePassTrackSlotUI.h"

#include <algorithm>

namespace Orvanta {

// Returns whether the VVIP reward of a step is hidden, because the player can claim the step's VIP reward
// first. Otherwise both are shown, so that players see what a pass brings before they buy it.
static bool IsHiddenByVipReward(
    const BattlePassRewardData& reward, const std::vector<BattlePassRewardData>& stepRewards) {
    return reward.Tier == BattlePassType::VVIP && std::ranges::any_of(stepRewards, [](const auto& other) {
        return other.Tier == BattlePassType::VIP && other.IsClaimable;
    });
}

REGISTER_COMPONENT(BattlePassTrackSlotUI)
REGISTER_COMPONENT(BattlePassTrackScrollListUI)

void BattlePassTrackSlotUI::ApplyData(const BattlePassTrackSlotData& step) {
    _txtStep.Set(step.StepString());
    Self().SetSetting("reached", step.IsReached);
    Self().SetSetting("first", step.Step == 1);
    Self().SetSetting("last", step.IsRepeatableStep);
    Self().SetSetting("special", step.Step % 5 == 0);
    _skipPanel->Self().SetActive(step.CanBeSkipped);

    const bool isSingle = step.Rewards.size() == 1;
    _singleRewardSlot->Self().SetActive(isSingle);
    for (const auto& [tier, slot] : _rewardSlotMap) slot->Self().SetActive(false);
    if (isSingle) return _singleRewardSlot->ShowReward(step.Rewards.front());
    for (const BattlePassRewardData& reward : step.Rewards) {
        const auto slot = _rewardSlotMap.find(reward.Tier);
        if (slot == _rewardSlotMap.end() || IsHiddenByVipReward(reward, step.Rewards)) continue;
        slot->second->Self().SetActive(true);
        slot->second->ShowReward(reward);
    }
}

void BattlePassTrackScrollListUI::MoveToCurrentSlot() {
    const std::vector<BattlePassTrackSlotData>& steps = Data();
    auto current = std::ranges::find_if(steps, &BattlePassTrackSlotData::HasClaimable);
    if (current == steps.end()) {
        const auto next = std::ranges::find(steps, false, &BattlePassTrackSlotData::IsReached);
        current = next == steps.begin() ? next : next - 1;
    }
    if (current != steps.end()) ScrollTo(size_t(current - steps.begin()));
}

}  // namespace Orvanta
