/*
 * Fills one reward slot and turns a press into a claim or, if the reward can't be claimed, into a
 * BattlePassRewardFocusEvent. ShowReward has to run before the first press and before TaskId is
 * read, because both use the copy of the reward that it stores. The static Claim serves a single
 * slot as well as the track page's claim-all button, and passes what is claimable to ClaimTasks by
 * way of ClaimOrClose.
 */
#include "lobby/pass/BattlePassRewardSlotUI.h"

#include "core/Text.h"
#include "data/localization/LocalizationManager.h"
#include "data/rewards/ContentDetailData.h"
#include "events/EventBus.h"
#include "lobby/pass/BattlePassUI.h"
#include "lobby/tasks/ClaimTasks.h"
#include "presentation/AtlasManager.h"

namespace Orvanta {

REGISTER_COMPONENT(BattlePassRewardSlotUI)

void BattlePassRewardSlotUI::OnCreated() {
    _btnClaim.Clicked().Add(*this, &BattlePassRewardSlotUI::OnClickClaim);
}

static std::string RequiredTierText(BattlePassType tier) {
    const bool isVvip = tier == BattlePassType::VVIP;
    return LocalizationManager::Get(isVvip ? LocalizationKey::BATTLE_PASS_UI_REQUIRE_VVIP_TIER
                                           : LocalizationKey::BATTLE_PASS_UI_REQUIRE_VIP_TIER);
}

void BattlePassRewardSlotUI::ShowReward(const BattlePassRewardData& reward) {
    _rewardData = reward;
    const ContentDetailData* content = DataManager::ContentData.Find(reward.ContentId);
    // Without content, the icon, name and amount are cleared, so that nothing stays from a reward
    // shown here before.
    _imgRewardIcon.Set(content ? AtlasManager::GetSprite(content->IconPath) : "");
    _txtRewardName.Set(content ? content->ContentName() : "");
    // An amount of 1 is left blank; the number appears from 2 upwards.
    _txtRewardAmount.Set(content && reward.Amount > 1 ? Format("{0:N0}", reward.Amount) : "");
    _txtTierLocked.SetActive(reward.IsTierLocked);
    _txtTierLocked.Set(RequiredTierText(reward.Tier));
    const bool isStepLocked = reward.IsLocked;
    // Either lock shows the layer, but only a tier lock shows the text. A Normal reward of a step
    // not yet reached gets the layer alone.
    _layerLocked.SetActive(reward.IsTierLocked || isStepLocked);
    _layerClaimed.SetActive(reward.IsClaimed);
    Self().SetSetting("tier", int(reward.Tier));
    Self().SetSetting("claimable", reward.IsClaimable);
}

// Claims the rewards. If that fails, closes the screen of the pass, because it may show outdated rewards.
static Task<> ClaimOrClose(std::vector<ClaimRewardContainer> tasks, Widget startOfFlight) {
    const Task<bool> claim = ClaimTasks(std::move(tasks), startOfFlight);
    const bool isClaimed = co_await claim;
    if (!isClaimed) UIManager::Instance().CloseUI<BattlePassUI>();
}

void BattlePassRewardSlotUI::Claim(const std::vector<BattlePassRewardData>& rewards, Widget startOfFlight) {
    std::vector<ClaimRewardContainer> claimableTasks;
    // All reward ids of the task are claimed, although the slot shows only the content of the
    // first.
    for (const BattlePassRewardData& reward : rewards)
        if (reward.IsClaimable) claimableTasks.push_back({reward.TaskId, reward.RewardIds});
    // The task isn't awaited, so the coroutine may outlive this call; that is why ClaimOrClose
    // takes the list by value. An empty list starts no claim.
    if (!claimableTasks.empty()) ClaimOrClose(std::move(claimableTasks), startOfFlight);
}

void BattlePassRewardSlotUI::OnClickClaim() {
    if (_rewardData->IsClaimable)
        Claim({*_rewardData}, Self());
    else
        Post(BattlePassRewardFocusEvent{*_rewardData, Self()});
}

}  // namespace Orvanta
