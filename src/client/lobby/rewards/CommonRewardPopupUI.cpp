/*
 * Steps through a list of rewards in a single slot. Open stores the list and shows the first
 * reward, then each click shows the next one or, after the last, closes the popup. On closing, the
 * rewards fly off and the caller's callback runs.
 */
#include "lobby/rewards/CommonRewardPopupUI.h"

#include "core/Text.h"
#include "interfaces/Sounds.h"
#include "lobby/rewards/RewardFlightUI.h"
#include "presentation/UIManager.h"

namespace Orvanta {

REGISTER_COMPONENT(CommonRewardPopupUI)

void CommonRewardPopupUI::OnCreated() {
    _btnCanvas.Clicked().Add(*this, &CommonRewardPopupUI::OnClickNext);
}

void CommonRewardPopupUI::Open(std::vector<RewardSlotData> rewards, std::function<void()> onClose) {
    CommonRewardPopupUI* popup = UIManager::Instance().GetUI<CommonRewardPopupUI>();
    if (!popup || rewards.empty()) {
        if (onClose) onClose();
        return;
    }
    // The list and the counter must be set before ShowNextReward, which reads them.
    popup->_rewardList = std::move(rewards);
    popup->_shownCount = 0;
    popup->_onClose = std::move(onClose);
    UIManager::Instance().OpenUI<CommonRewardPopupUI>();
    popup->ShowNextReward();
}

void CommonRewardPopupUI::ShowNextReward() {
    // Needs a reward that is still to be shown: Open turns away empty lists, and OnClickNext
    // compares the counter with the size.
    const RewardSlotData& reward = _rewardList[_shownCount];
    ++_shownCount;
    Self().SetSetting("rarity", int(reward.RarityType));
    _rewardSlotUI->ShowReward(reward);
    _txtItemName.Set(DataManager::ContentData[reward.ContentId].ContentName());
    _txtItemType.Set(reward.TypeText());
    // The counter was already raised, so the first of three rewards shows "1 / 3". A single reward
    // needs no counter.
    _txtCount.Set(_rewardList.size() > 1 ? Format("{0} / {1}", _shownCount, _rewardList.size()) : "");
    Sounds->Play(SoundName::Reward, SameClipPlayType::StopAndPlay);
    Self().Play("Appear");
}

void CommonRewardPopupUI::OnClickNext() {
    if (_shownCount < _rewardList.size())
        ShowNextReward();
    else
        UIManager::Instance().CloseUI<CommonRewardPopupUI>();
}

void CommonRewardPopupUI::OnClose() {
    // Resets the fields first, because the callback may open this popup again.
    const std::vector<RewardSlotData> rewards = std::exchange(_rewardList, {});
    const std::function<void()> onClose = std::exchange(_onClose, {});
    // Every reward starts from the one slot, whichever was shown last.
    for (const RewardSlotData& reward : rewards) RewardFlightUI::Fly(reward, _rewardSlotUI->Self());
    if (onClose) onClose();
}

}  // namespace Orvanta
