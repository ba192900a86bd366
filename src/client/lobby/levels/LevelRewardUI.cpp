#include "lobby/levels/LevelRewardUI.h"

#include <algorithm>

#include "core/Text.h"
#include "data/localization/LocalizationManager.h"
#include "lobby/tasks/ClaimTasks.h"
#include "presentation/UIManager.h"

namespace Orvanta {

// Claims the rewards of these levels, except those that can't be claimed now. Currencies fly from `button` to
// their counters.
static void ClaimRewards(const std::vector<LevelRewardSlotData>& levels, Widget button) {
    std::vector<ClaimRewardContainer> tasks;
    for (const LevelRewardSlotData& level : levels)
        if (level.IsRewardGettable) tasks.push_back({.TaskId = level.TaskId, .RewardIds = level.RewardIds});
    ClaimTasks(std::move(tasks), button);
}

void LevelRewardUI::OnCreated() {
    _btnClose.Clicked().Add([] { UIManager::Instance().CloseLastUI(); });
    _btnGetRewardAll.Clicked().Add(*this, &LevelRewardUI::OnClickGetRewardAll);
    for (const Button& shortcut : {_btnShortcutLeft, _btnShortcutRight})
        shortcut.Clicked().Add([this] { _scroll->ScrollTo(_levelReward.InitialSlot()); });
    ScrollView(_scroll->Object()).Changed().Add([this](Vector2) { UpdateButtonsAndLevelInView(); });
}

void LevelRewardUI::OnEnabled() {
    StartListening();
    Refresh();
}

Task<> LevelRewardUI::OnOpen() {
    RefreshAndScrollToInitialSlot();
    return {};
}

void LevelRewardUI::RefreshAndScrollToInitialSlot() {
    Refresh();
    _scroll->ScrollTo(_levelReward.InitialSlot());
}

void LevelRewardUI::Refresh() {
    _levelReward = GetRewardTrack();
    const std::vector<LevelRewardSlotData>& levels = _levelReward.RewardSlotDataList;
    _scroll->SetData(levels);
    _scroll->Self().SetSetting("playerPosition", _levelReward.PassedFraction());
    _textUserLevel.Set(Format("{0}", _levelReward.UserLevel));
    _textCurrentExp.Set(Format(LocalizationManager::Get("level_experience"), int(_levelReward.UserExp)));
    _btnGetRewardAll.SetInteractable(_levelReward.IsClaimableRewardExist());
    if (levels.empty()) return;
    UpdateButtonsAndLevelInView();
    DescribeRewardOf(FindNextReward());
}

// Returns the first level that the player hasn't reached yet or whose reward can be claimed. If there is
// none, returns the last level.
const LevelRewardSlotData& LevelRewardUI::FindNextReward() const {
    const std::vector<LevelRewardSlotData>& levels = _levelReward.RewardSlotDataList;
    const auto nextReward = std::ranges::find_if(levels, [this](const LevelRewardSlotData& level) {
        const bool isReached = level.TargetRequiredExp <= _levelReward.UserExp;
        return level.IsRewardGettable || !isReached;
    });
    return nextReward == levels.end() ? levels.back() : *nextReward;
}

void LevelRewardUI::DescribeRewardOf(const LevelRewardSlotData& level) const {
    const std::string nameText = LocalizationManager::Get("level_reward_name");
    _textRewardName.Set(Format(nameText, level.TargetLevel, level.RewardName()));
    _textRewardInfo.Set(RewardState(level));
}

// Returns a text that says whether the reward is claimable or claimed, or how much experience is missing.
std::string LevelRewardUI::RewardState(const LevelRewardSlotData& level) const {
    if (level.IsRewardGettable) return LocalizationManager::Get("level_reward_ready");
    if (level.IsRewarded) return LocalizationManager::Get("advertisement_ui_claimed");
    const float missingExp = std::ceil(level.TargetRequiredExp - _levelReward.UserExp);
    return Format(LocalizationManager::Get("level_reward_missing"), missingExp);
}

void LevelRewardUI::UpdateButtonsAndLevelInView() {
    const std::vector<LevelRewardSlotData>& levels = _scroll->Data();
    if (levels.empty()) return;
    const ScrollView track(_scroll->Object());
    const float slotWidth = track.ContentSize().x / float(levels.size());
    if (slotWidth <= 0) return;
    const VisiblePart visibleSlots{
        .Start = -track.ContentPosition().x / slotWidth, .Length = track.Size().x / slotWidth};
    ShowButtonToInitialSlot(visibleSlots);
    OnScrolledTo(levels[FindLevelInView(visibleSlots)]);
}

// The track opens at the initial slot: that of a claimable reward, or else of the last level that the player
// has reached. While this slot is out of sight, shows a button that scrolls back to it.
void LevelRewardUI::ShowButtonToInitialSlot(const VisiblePart& visible) const {
    const float middleOfInitialSlot = float(_levelReward.InitialSlot()) + 0.5f;
    _btnShortcutLeft.SetActive(middleOfInitialSlot < visible.Start);
    _btnShortcutRight.SetActive(middleOfInitialSlot > visible.End());
}

// Returns the index of the level that is about a third of the view from the left, where ScrollTo puts its
// target. The last levels can't be scrolled that far to the left. So when the middle of the last level is
// visible, returns the last level.
size_t LevelRewardUI::FindLevelInView(const VisiblePart& visible) const {
    const size_t lastIndex = _scroll->Data().size() - 1;
    const float middleOfLastSlot = float(lastIndex) + 0.5f;
    if (visible.End() > middleOfLastSlot) return lastIndex;
    const float position = visible.Start + LevelRewardListUI::TargetFractionOfView * visible.Length;
    return size_t(std::clamp(position, 0.f, float(lastIndex)));
}

void LevelRewardUI::OnEvent(const LevelRewardEvent& click) {
    const std::vector<LevelRewardSlotData>& levels = _levelReward.RewardSlotDataList;
    const auto level = std::ranges::find(levels, click.TaskId, &LevelRewardSlotData::TaskId);
    if (level == levels.end()) return;
    DescribeRewardOf(*level);
    if (level->IsRewardGettable) ClaimRewards({*level}, click.Slot);
}

void LevelRewardUI::OnClickGetRewardAll() {
    ClaimRewards(_levelReward.RewardSlotDataList, _btnGetRewardAll);
}

}  // namespace Orvanta
