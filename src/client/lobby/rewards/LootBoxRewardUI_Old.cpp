#include "lobby/rewards/LootBoxRewardUI_Old.h"

#include <algorithm>

#include "interfaces/Sounds.h"
#include "presentation/UIManager.h"

namespace Orvanta {

REGISTER_COMPONENT(LootBoxRewardUI_Old)

void LootBoxRewardUI_Old::OnCreated() {
    _btnCanvas.Clicked().Add(*this, &LootBoxRewardUI_Old::OnClickNext);
    _btnSkip.Clicked().Add(*this, &LootBoxRewardUI_Old::ShowAllRewards);
    _btnClose.Clicked().Add([] { UIManager::Instance().CloseUI<LootBoxRewardUI_Old>(); });
}

void LootBoxRewardUI_Old::Open(std::vector<LootBoxReward> boxes) {
    std::erase_if(boxes, [](const LootBoxReward& box) { return box.SlotDataList.empty(); });
    if (boxes.empty()) return;
    LootBoxRewardUI_Old* screen = UIManager::Instance().OpenUI<LootBoxRewardUI_Old>();
    if (!screen) return;
    // Fills the list that ShowAllRewards shows later.
    std::vector<RewardSlotData> allRewards;
    for (const LootBoxReward& box : boxes)
        allRewards.insert(allRewards.end(), box.SlotDataList.begin(), box.SlotDataList.end());
    allRewards = MergeAndSortRewards(allRewards);
    screen->Self().SetSetting("rewards", double(allRewards.size()));
    screen->_scroll->SetData(std::move(allRewards));
    screen->_openedLootBoxes = std::move(boxes);
    screen->_currentLootBoxIndex = screen->_currentRewardIndex = 0;
    screen->_isBoxOpen = false;
    screen->ShowBox("chest_closed");
}

void LootBoxRewardUI_Old::Play(std::string_view clip) {
    Self().Stop(_clip);
    _clip = clip;
    Self().Play(clip);
    const bool showsAllRewards = clip == "all_rewards";
    _scroll->Self().SetActive(showsAllRewards);
    _btnClose.SetActive(showsAllRewards);
    _btnSkip.SetActive(!showsAllRewards);
}

// A click leads to the next step. But while a reward appears, a click only ends the reward's animation.
void LootBoxRewardUI_Old::OnClickNext() {
    if (_clip == "all_rewards") return;
    if (_clip == "chest_closed") return OpenBox();
    const bool isRewardAppearing = _clip != "chest_open" && Self().Plays(_clip);
    if (isRewardAppearing) return Self().Stop(_clip);
    ShowNextReward();
}

void LootBoxRewardUI_Old::ShowBox(std::string_view clip) {
    Self().SetSetting("rarity", int(GetRarity(_openedLootBoxes[_currentLootBoxIndex].Tier)));
    Play(clip);
}

void LootBoxRewardUI_Old::OpenBox() {
    _isBoxOpen = true;
    Sounds->Play(SoundName::BoxOpens, SameClipPlayType::StopAndPlay);
    ShowBox("chest_open");
}

// Shows the next reward of the current box. If the box isn't open yet, only opens it, and the next click
// shows the reward. After the last box, shows all rewards together.
void LootBoxRewardUI_Old::ShowNextReward() {
    if (_currentLootBoxIndex == _openedLootBoxes.size()) return ShowAllRewards();
    if (!_isBoxOpen) return OpenBox();

    const std::vector<RewardSlotData>& rewards = _openedLootBoxes[_currentLootBoxIndex].SlotDataList;
    const bool isFirstOfBox = _currentRewardIndex == 0;
    if (!isFirstOfBox) {
        const RewardSlotData& previousReward = rewards[_currentRewardIndex - 1];
        _prevRewardSlot->ApplyData(previousReward);
        _txtPrevRewardType.Set(previousReward.TypeText());
    }
    const RewardSlotData& reward = rewards[_currentRewardIndex];
    _rewardSlot->ApplyData(reward);
    _txtRewardType.Set(reward.TypeText());
    Sounds->Play(SoundName::Reward, SameClipPlayType::StopAndPlay);
    // Both animations show the new reward. chest_reward_2 also moves the previous reward aside.
    Play(isFirstOfBox ? "chest_reward" : "chest_reward_2");

    ++_currentRewardIndex;
    const bool wasLastOfBox = _currentRewardIndex == rewards.size();
    if (!wasLastOfBox) return;
    // The reward stays visible until the next call, which opens the next box or shows all rewards.
    ++_currentLootBoxIndex;
    _currentRewardIndex = 0;
    _isBoxOpen = false;
}

void LootBoxRewardUI_Old::ShowAllRewards() {
    Play("all_rewards");
}

}  // namespace Orvanta
