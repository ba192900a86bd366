#pragma once

#include "lobby/levels/RewardTrack.h"
#include "presentation/lists/OVScrollListUIBase.h"

namespace Orvanta {

// Posted when the player presses a level of a reward track.
struct LevelRewardEvent {
    std::string TaskId;
    Widget Slot;
};

// A level of a reward track, with the reward for reaching this level.
class LevelRewardSlotUI final : public View {
public:
    using Record = LevelRewardSlotData;
    void ApplyData(const LevelRewardSlotData& level);
    bool ClaimableSlotState() const { return _isRewardGettable; }

private:
    void OnCreated() override;

    std::string _taskId;
    bool _isRewardGettable = false;

    Button _btnGetReward;
    Image _imageRewardIcon;
    Text _textRewardAmount, _textRewardName, _textLevel, _textTargetExp;
    BIND(_btnGetReward, _imageRewardIcon, _textRewardAmount, _textRewardName, _textLevel, _textTargetExp)
};

class LevelRewardListUI final : public OVScrollListUI<LevelRewardSlotUI> {};

}  // namespace Orvanta
