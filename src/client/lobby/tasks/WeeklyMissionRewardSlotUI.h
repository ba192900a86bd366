#pragma once

#include "screens/Screen.h"

namespace Orvanta {

// A reward for a number of points in a week.
class WeeklyMissionRewardSlotUI final : public View {
public:
    // `milestoneIndex` is an index into the lists of weekly milestones in GameConfig. `points` are those that
    // the counter of the week's points shows already.
    void UpdateData(size_t milestoneIndex, int points);

private:
    void OnCreated() override;
    void OnClickReward();

    std::string _taskId, _rewardId;

    Button _btnReward;
    Image _rewardImage;
    Text _txtMilestone;
    BIND(_btnReward, _rewardImage, _txtMilestone)
};

}  // namespace Orvanta
