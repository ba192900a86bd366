#include "lobby/levels/LevelRewardUI.h"

#include <algorithm>

#include "core/Text.h"
#include "data/localization/LocalizationManager.h"
#include "lobby/tasks/ClaimTasks.h"
#include "presentation/UIManager.h"

namespace Orvanta {

static void Claim(const std::vector<LevelRewardSlotData>& levels, Widget from) {
    std::vector<ClaimRewardContainer> tasks;
    for (const LevelRewardSlotData& level : levels)
        if (level.IsRewardGettable) tasks.push_back({level.TaskId, level.RewardIds});
    ClaimTasks(std::move(tasks), from);
}

void LevelRewardUI::OnCreated() {
    _btnClose.Clicked().Add([] { UIManager::Instance().CloseLastUI(); });
    _btnGetRewardAll.Clicked().Add(*this, &LevelRewardUI::OnClickGetRewardAll);
    for (const Button& shortcut : {_btnShortcutLeft, _btnShortcutRight})
        shortcut.Clicked().Add([this] { _scroll->ScrollTo(_levelReward.CurrentSlot()); });
    ScrollView(_scroll->Object()).Changed().Add([this](Vector2) { OnScrolled(); });
}

void LevelRewardUI::OnEnabled() {
    StartListening();
    Refresh();
}

Task<> LevelRewardUI::OnOpen() {
    Refresh();
    _scroll->ScrollTo(_levelReward.CurrentSlot());
    return {};
}

void LevelRewardUI::Refresh() {
    _levelReward = GetLevelReward();
    const std::vector<LevelRewardSlotData>& levels = _levelReward.RewardSlotDataList;
    _scroll->SetData(levels);
    _scroll->Self().SetSetting("ratio", _levelReward.Ratio());
    _textUserLevel.Set(Format("{0}", _levelReward.UserLevel));
    _textCurrentExp.Set(Format(LocalizationManager::Get("level_experience"), int(_levelReward.UserExp)));
    _btnGetRewardAll.SetInteractable(_levelReward.IsClaimableRewardExist());
    if (levels.empty()) return;
    OnScrolled();
    // Shows the next reward: one that can be claimed, or else the first one not reached yet.
    const auto nextReward = std::ranges::find_if(levels, [this](const LevelRewardSlotData& level) {
        return level.IsRewardGettable || level.TargetRequiredExp > _levelReward.UserExp;
    });
    ShowLevel(nextReward == levels.end() ? levels.back() : *nextReward);
}

void LevelRewardUI::ShowLevel(const LevelRewardSlotData& level) const {
    const auto text = [](const char* key) { return LocalizationManager::Get(key); };
    _textRewardName.Set(Format(text("level_reward_name"), level.TargetLevel, level.RewardName()));
    const float missing = level.TargetRequiredExp - _levelReward.UserExp;
    _textRewardInfo.Set(level.IsRewardGettable ? text("level_reward_ready")
                        : level.IsRewarded     ? text("advertisement_ui_claimed")
                                               : Format(text("level_reward_missing"), std::ceil(missing)));
}

void LevelRewardUI::OnScrolled() {
    const ScrollView track(_scroll->Object());
    const auto count = float(_scroll->Data().size());
    const float slotWidth = track.ContentSize().x / count;
    if (count == 0 || slotWidth <= 0) return;
    const float firstVisible = -track.ContentPosition().x / slotWidth,
                visibleCount = track.Size().x / slotWidth;
    const float ownPosition = float(_levelReward.CurrentSlot()) + 0.5f;
    _btnShortcutLeft.SetActive(ownPosition < firstVisible);
    _btnShortcutRight.SetActive(ownPosition > firstVisible + visibleCount);

    // The shown level is the one at PlaceInSight, a share of the visible width. The last levels can't scroll
    // that far, so at the end of the track the last level counts as the shown one.
    const bool isAtEnd = firstVisible + visibleCount > count - 0.5f;
    const float shownPosition =
        isAtEnd ? count - 1 : firstVisible + LevelRewardListUI::PlaceInSight * visibleCount;
    OnScrolledTo(_scroll->Data()[size_t(std::clamp(shownPosition, 0.f, count - 1))]);
}

void LevelRewardUI::OnEvent(const LevelRewardEvent& touched) {
    const auto& levels = _levelReward.RewardSlotDataList;
    const auto level = std::ranges::find(levels, touched.TaskId, &LevelRewardSlotData::TaskId);
    if (level == levels.end()) return;
    ShowLevel(*level);
    if (level->IsRewardGettable) Claim({*level}, touched.Slot);
}

void LevelRewardUI::OnClickGetRewardAll() {
    Claim(_levelReward.RewardSlotDataList, _btnGetRewardAll);
}

}  // namespace Orvanta
