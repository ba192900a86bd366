/*
 * Fills a slot from its level and turns a press into a LevelRewardEvent, so that the screen, not
 * the slot, decides whether to claim the reward or only describe it.
 */
#include "lobby/levels/LevelRewardSlotUI.h"

#include "core/Text.h"
#include "events/EventBus.h"
#include "presentation/AtlasManager.h"

namespace Orvanta {

REGISTER_COMPONENT(LevelRewardSlotUI)
REGISTER_COMPONENT(LevelRewardListUI)

void LevelRewardSlotUI::OnCreated() {
    // Reads _taskId when the button is pressed, so the event names the level that was applied
    // last.
    _btnGetReward.Clicked().Add([this] { Post(LevelRewardEvent{_taskId, Self()}); });
}

void LevelRewardSlotUI::ApplyData(const LevelRewardSlotData& level) {
    _taskId = level.TaskId;
    _isRewardGettable = level.IsRewardGettable;
    _imageRewardIcon.Set(AtlasManager::GetSprite(level.IconPath));
    _textRewardAmount.Set(level.RewardAmount());
    _textRewardName.Set(level.RewardName());
    _textLevel.Set(Format("{0}", level.TargetLevel));
    _textTargetExp.Set(Format("{0:N0}", int(level.TargetRequiredExp)));
    Self().SetSetting("gettable", level.IsRewardGettable);
    Self().SetSetting("rewarded", level.IsRewarded);
}

}  // namespace Orvanta
